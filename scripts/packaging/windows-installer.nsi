; Installer of the launcher for Windows. Made by `npm run package`, which passes
; VERSION, PRODUCT, APP_ID, FOLDER (what is installed), ICON and OUTPUT.
Unicode true
SetCompressor /SOLID lzma
!include "MUI2.nsh"
!include "x64.nsh"

!define INSTALL_KEY "Software\${APP_ID}"
!define UNINSTALL_KEY "Software\Microsoft\Windows\CurrentVersion\Uninstall\${APP_ID}"
!define START '"$INSTDIR\${PRODUCT}.exe" "$INSTDIR\main.mjs"'

Name "${PRODUCT}"
OutFile "${OUTPUT}"
; A folder that the player picks gets a sub-folder of that name. An update tells its own.
InstallDir "$LOCALAPPDATA\Quorvel"
VIProductVersion "${VERSION}.0"
VIAddVersionKey "ProductName" "${PRODUCT}"
VIAddVersionKey "FileVersion" "${VERSION}"
VIAddVersionKey "FileDescription" "${PRODUCT}"
VIAddVersionKey "LegalCopyright" "${PRODUCT}"
; Installs for all users, but never asks for more rights than it was started with.
RequestExecutionLevel user

!define MUI_ICON "${ICON}"
!define MUI_UNICON "${ICON}"
!define MUI_FINISHPAGE_RUN
!define MUI_FINISHPAGE_RUN_FUNCTION startLauncher
!insertmacro MUI_PAGE_WELCOME
!insertmacro MUI_PAGE_DIRECTORY
!insertmacro MUI_PAGE_INSTFILES
!insertmacro MUI_PAGE_FINISH
!insertmacro MUI_UNPAGE_CONFIRM
!insertmacro MUI_UNPAGE_INSTFILES
!insertmacro MUI_LANGUAGE "English"
!insertmacro MUI_LANGUAGE "Spanish"

!macro presetLocation VIEW
  SetRegView ${VIEW}
  WriteRegExpandStr HKLM "${INSTALL_KEY}" "InstallLocation" "$LOCALAPPDATA\Quorvel"
  WriteRegExpandStr HKCU "${INSTALL_KEY}" "InstallLocation" "$LOCALAPPDATA\Quorvel"
!macroend

!macro forgetLocation VIEW
  SetRegView ${VIEW}
  DeleteRegKey HKLM "${INSTALL_KEY}"
  DeleteRegKey HKCU "${INSTALL_KEY}"
!macroend

!macro removeEntries USERS
  SetShellVarContext ${USERS}
  Delete "$SMPROGRAMS\${PRODUCT}.lnk"
  Delete "$DESKTOP\${PRODUCT}.lnk"
  DeleteRegKey SHCTX "${UNINSTALL_KEY}"
!macroend

Function .onInit
  !insertmacro presetLocation 64
  !insertmacro presetLocation 32
  SetRegView 64
FunctionEnd

Function startLauncher
  Exec '${START}'
FunctionEnd

Section
  ; The launcher that asked for an update is still ending, and its program cannot be replaced.
  ${If} ${Silent}
  ${AndIf} ${FileExists} "$INSTDIR\${PRODUCT}.exe"
    ${ForEach} $0 1 60 + 1
      ClearErrors
      FileOpen $1 "$INSTDIR\${PRODUCT}.exe" a
      ${IfNot} ${Errors}
        FileClose $1
        ${Break}
      ${EndIf}
      Sleep 500
    ${Next}
  ${EndIf}
  SetShellVarContext all
  ; Whoever may not write for all users gets entries of their own, instead of none.
  ${IfNot} ${FileExists} "$SMPROGRAMS\${PRODUCT}.lnk"
    UserInfo::GetAccountType
    Pop $0
    ${If} $0 != "Admin"
      SetShellVarContext current
    ${EndIf}
  ${EndIf}
  SetOutPath "$INSTDIR"
  ; Pages of an earlier version would stay beside the new ones.
  RMDir /r "$INSTDIR\pages"
  File /r "${FOLDER}/*.*"
  WriteUninstaller "$INSTDIR\Uninstall.exe"
  CreateShortcut "$SMPROGRAMS\${PRODUCT}.lnk" "$INSTDIR\${PRODUCT}.exe" '"$INSTDIR\main.mjs"' "$INSTDIR\icon.ico"
  CreateShortcut "$DESKTOP\${PRODUCT}.lnk" "$INSTDIR\${PRODUCT}.exe" '"$INSTDIR\main.mjs"' "$INSTDIR\icon.ico"
  WriteRegStr SHCTX "${UNINSTALL_KEY}" "DisplayName" "${PRODUCT}"
  WriteRegStr SHCTX "${UNINSTALL_KEY}" "DisplayVersion" "${VERSION}"
  WriteRegStr SHCTX "${UNINSTALL_KEY}" "DisplayIcon" "$INSTDIR\icon.ico"
  WriteRegStr SHCTX "${UNINSTALL_KEY}" "UninstallString" '"$INSTDIR\Uninstall.exe"'
  ; An update starts the launcher again by itself.
  ${If} ${Silent}
    Call startLauncher
  ${EndIf}
SectionEnd

Section "Uninstall"
  !insertmacro forgetLocation 32
  !insertmacro forgetLocation 64
  !insertmacro removeEntries all
  !insertmacro removeEntries current
  ; Only what was installed: the folder may have been one with other things in it.
  RMDir /r "$INSTDIR\pages"
  Delete "$INSTDIR\${PRODUCT}.exe"
  Delete "$INSTDIR\main.mjs"
  Delete "$INSTDIR\icon.ico"
  Delete "$INSTDIR\icon.png"
  Delete "$INSTDIR\Uninstall.exe"
  RMDir "$INSTDIR"
  SetShellVarContext current
  RMDir /r "$APPDATA\Quorvel"
SectionEnd
