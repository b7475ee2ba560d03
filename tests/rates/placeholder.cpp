// Makes the folder buildable until its first test is here.
