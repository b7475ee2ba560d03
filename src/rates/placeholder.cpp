// Makes the folder buildable until its first source is here.
