# What the scripts need of the machine. Sourced by play and test, from the top folder.

export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_CLI_UI_LANGUAGE=en MSBUILDDISABLENODEREUSE=1

# Shared library and the Debian package that holds it.
window_libraries="
libX11.so.6       libx11-6
libXext.so.6      libxext6
libXcursor.so.1   libxcursor1
libXi.so.6        libxi6
libXfixes.so.3    libxfixes3
libXrandr.so.2    libxrandr2
libxkbcommon.so.0 libxkbcommon0"

[ -n "${HOME:-}" ] || { unset HOME && export HOME=~; }

say() { echo "$*" >&2; }

has_library() {
  : "${libraries:=$(/sbin/ldconfig -p)}"
  [[ $libraries =~ $1\  ]]
}

can_write() { mkdir -p "$1" 2> /dev/null && [ -w "$1" ]; }

need_dotnet() {
  if ! can_write "$HOME/.nuget" || ! can_write "$HOME/.local/share"; then
    say "Nothing can be written to $HOME, where .NET keeps packages and the game its saves. Another folder will do: HOME=FOLDER $0"
    exit 1
  fi
  [ -x "$HOME/.dotnet/dotnet" ] && PATH="$PATH:$HOME/.dotnet"
  if ! dotnet --list-sdks 2> /dev/null | grep -E '^[1-9][0-9]\.' > /dev/null; then
    say "Bandwagon is built with the .NET SDK 10, which is missing here: https://dot.net/download"
    exit 1
  fi
  # Without the ICU library .NET starts only when it is told to do without. Dates are then written one way for everybody.
  if [ "$(uname)" = Linux ] && ! has_library 'libicuuc\.so\.[0-9]+'; then
    export DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1
  fi
}

# Builds or publishes quietly; shows what the compiler says only if that fails.
build() {
  local log code=0
  log=$(mktemp)
  say "Building $1"
  [ -d "${NUGET_PACKAGES:-$HOME/.nuget/packages}/skiasharp" ] || say "The first time this downloads some 400 MB, which takes a few minutes."
  dotnet "${2:-build}" "$1" -c Release -v quiet -tl:off -m:1 > "$log" 2>&1 || code=$?
  [ "$code" = 0 ] || cat "$log" >&2
  rm -f "$log"
  return "$code"
}

# Installs Debian packages, or says which are needed.
install() {
  local root=none log
  if [ "$(id -u)" = 0 ]; then
    root=""
  elif sudo -n true 2> /dev/null || { [ -t 0 ] && [ -t 2 ] && command -v sudo > /dev/null; }; then
    root=sudo # It asks for a password only where somebody can answer.
  fi
  command -v apt-get > /dev/null || root=none
  if [ "$root" != none ]; then
    say "Installing what a window needs: $*"
    $root true || root=none # The question comes here, before the log swallows what goes wrong with it.
  fi
  if [ "$root" = none ]; then
    say "A window needs some system libraries that are missing here. On Debian and Ubuntu they come with:"
    say "  sudo apt-get install $*"
    exit 1
  fi
  log=$(mktemp)
  if ! { $root apt-get update && $root env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends "$@"; } > "$log" 2>&1; then
    tail -n 20 "$log" >&2
    exit 1
  fi
  rm -f "$log"
}

need_window() {
  [ "$(uname)" = Linux ] || return 0
  local missing="" library package
  while read -r library package; do
    [ -z "$library" ] || has_library "$library" || missing+=" $package"
  done <<< "$window_libraries"
  has_display || command -v Xvfb > /dev/null || missing+=" xvfb"
  [ -z "$missing" ] || install $missing
}

has_display() { [ "$(uname)" != Linux ] || [ -n "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ]; }

# Starts a virtual display that ends with the script.
start_display() {
  local number
  number=$(mktemp)
  Xvfb -displayfd 3 -screen 0 1280x1100x24 -nolisten tcp 3> "$number" 2> /dev/null &
  trap "kill $! 2> /dev/null; rm -f $number" EXIT
  for _ in $(seq 100); do
    [ -s "$number" ] && break
    sleep 0.1
  done
  [ -s "$number" ] || { say "The virtual display doesn't start."; exit 1; }
  export DISPLAY=":$(cat "$number")"
}
