; The setup program for Windows. It installs for one user, without an administrator; documents and
; settings lie elsewhere and stay, whether the program is renewed or removed.
Unicode true
!include "MUI2.nsh"
!include "WinVer.nsh"
!include "x64.nsh"

Name "Kalkulator VELT"
OutFile "${OUTPUT}"
InstallDir "$LOCALAPPDATA\Programs\Kalkulator VELT"
InstallDirRegKey HKCU "Software\VELT\Setup" "Folder"
RequestExecutionLevel user
SetCompressor /SOLID lzma
VIProductVersion "${VERSION4}"
VIAddVersionKey /LANG=1045 "ProductName" "Kalkulator VELT"
VIAddVersionKey /LANG=1045 "ProductVersion" "${VERSION}"
VIAddVersionKey /LANG=1045 "FileVersion" "${VERSION}"
VIAddVersionKey /LANG=1045 "FileDescription" "Kalkulator VELT - instalacja"
VIAddVersionKey /LANG=1045 "LegalCopyright" ""

!define REMOVAL "Software\Microsoft\Windows\CurrentVersion\Uninstall\KalkulatorVELT"
!define PROGRAM "kalkulator-velt.exe"
!define INSTALLED "odinstaluj.txt" ; beside the program: what this version and earlier ones brought
!define MUI_ICON "${FILES}/program.ico"
!define MUI_UNICON "${FILES}/program.ico"
!define MUI_FINISHPAGE_RUN "$INSTDIR\${PROGRAM}"
!insertmacro MUI_PAGE_DIRECTORY
!insertmacro MUI_PAGE_INSTFILES
!insertmacro MUI_PAGE_FINISH
!insertmacro MUI_UNPAGE_CONFIRM
!insertmacro MUI_UNPAGE_INSTFILES
!insertmacro MUI_LANGUAGE "Polish"

Function .onInit
  ${IfNot} ${RunningX64}
  ${OrIfNot} ${AtLeastWin10}
    MessageBox MB_OK|MB_ICONSTOP "Kalkulator VELT działa w systemie Windows 10 lub nowszym, w wersji 64-bitowej." /SD IDOK
    Abort
  ${EndIf}
FunctionEnd

; An update starts this while the program is still closing: its file can be written once it is gone.
!macro waitForProgram prefix
Function ${prefix}waitForProgram
  StrCpy $0 0
  again:
    IfFileExists "$INSTDIR\${PROGRAM}" 0 free
    ClearErrors
    FileOpen $1 "$INSTDIR\${PROGRAM}" a
    IfErrors busy
    FileClose $1
    Goto free
  busy:
    ${If} $0 = 0
      DetailPrint "Oczekiwanie na zamknięcie programu..."
    ${EndIf}
    Sleep 500
    IntOp $0 $0 + 1
    IntCmp $0 60 0 again
    MessageBox MB_RETRYCANCEL|MB_ICONEXCLAMATION "Kalkulator VELT jest uruchomiony. Zamknij program i spróbuj ponownie." /SD IDCANCEL IDRETRY retry
    Abort
  retry:
    StrCpy $0 0
    Goto again
  free:
FunctionEnd
!macroend
!insertmacro waitForProgram ""
!insertmacro waitForProgram "un."

Section
  Call waitForProgram
  SetOutPath "$INSTDIR"
  FileOpen $0 "$INSTDIR\${INSTALLED}" a
  FileSeek $0 0 END
  !include "${LIST}"
  FileClose $0
  File /r /x program.ico "${FILES}/*"
  WriteUninstaller "$INSTDIR\odinstaluj.exe"
  CreateShortcut "$SMPROGRAMS\Kalkulator VELT.lnk" "$INSTDIR\${PROGRAM}"
  CreateShortcut "$DESKTOP\Kalkulator VELT.lnk" "$INSTDIR\${PROGRAM}"
  WriteRegStr HKCU "Software\VELT\Setup" "Folder" "$INSTDIR"
  WriteRegStr HKCU "${REMOVAL}" "DisplayName" "Kalkulator VELT"
  WriteRegStr HKCU "${REMOVAL}" "DisplayVersion" "${VERSION}"
  WriteRegStr HKCU "${REMOVAL}" "DisplayIcon" "$INSTDIR\${PROGRAM}"
  WriteRegStr HKCU "${REMOVAL}" "UninstallString" '"$INSTDIR\odinstaluj.exe"'
  WriteRegDWORD HKCU "${REMOVAL}" "NoModify" 1
  WriteRegDWORD HKCU "${REMOVAL}" "NoRepair" 1
SectionEnd

; Only what the program brought or wrote goes: the folder may hold files of the user.
Section "Uninstall"
  Call un.waitForProgram
  FileOpen $0 "$INSTDIR\${INSTALLED}" r
  ${Do}
    ClearErrors
    FileRead $0 $1
    ${IfThen} ${Errors} ${|} ${Break} ${|}
    StrCpy $1 $1 -2 ; the end of the line
    Delete "$INSTDIR\$1"
    RMDir "$INSTDIR\$1" ; a folder, once it is empty
  ${Loop}
  FileClose $0
  Delete "$INSTDIR\${INSTALLED}"
  ${If} ${FileExists} "$INSTDIR\Save\kalkulator-velt_Ver*" ; copies of earlier versions
    Delete "$INSTDIR\Save\kalkulator-velt_Ver*"
    RMDir "$INSTDIR\Save"
  ${EndIf}
  Delete "$INSTDIR\${PROGRAM}.old"
  Delete "$INSTDIR\odinstaluj.exe"
  RMDir "$INSTDIR"
  Delete "$SMPROGRAMS\Kalkulator VELT.lnk"
  Delete "$DESKTOP\Kalkulator VELT.lnk"
  DeleteRegKey HKCU "${REMOVAL}"
  DeleteRegKey HKCU "Software\VELT\Setup"
SectionEnd
