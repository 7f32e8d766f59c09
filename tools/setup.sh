# Sourced by ./play and ./test: makes sure that the machine has what they need.
# Installs Debian packages where it may; elsewhere it says in one line what to install.

export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_SKIP_FIRST_TIME_EXPERIENCE=1

stop() { echo "$1" >&2; exit 1; }

command -v dotnet >/dev/null || stop "Install the .NET 10 SDK first."
command -v npm >/dev/null || stop "Install Node.js 20 or newer first: icons and fonts come from npm packages."

has_library() { ldconfig -p 2>/dev/null | grep -q "$1"; }

# want_packages PACKAGE...: installs Debian packages, or names them.
want_packages() {
    if command -v apt-get >/dev/null && [ "$(id -u)" = 0 ]; then
        echo "Installing: $*"
        { apt-get install -y --no-install-recommends "$@" || { apt-get update && apt-get install -y --no-install-recommends "$@"; }; } >/dev/null 2>&1 ||
            stop "Could not install: $*"
    else
        stop "Install these packages first (Debian's names): $*"
    fi
}

# What every window needs. macOS and Windows bring their own.
want_graphics() {
    [ "$(uname -s)" = Linux ] || return 0
    local missing=()
    has_library libGL.so.1 || missing+=(libgl1 libgl1-mesa-dri)
    has_library libEGL.so.1 || missing+=(libegl1 libegl-mesa0)
    has_library libX11.so.6 || missing+=(libx11-6 libxext6 libxcursor1 libxi6 libxrandr2 libxss1 libxkbcommon0)
    [ ${#missing[@]} = 0 ] || want_packages "${missing[@]}"
}

# For whoever shall see the game. The build takes minutes, so they hear of it first.
want_display() {
    [ "$(uname -s)" != Linux ] || [ -n "${DISPLAY:-}${WAYLAND_DISPLAY:-}${SDL_VIDEO_DRIVER:-}" ] || stop "There is no display to open a window on."
}

# A display without a screen, and a hand that clicks on it.
want_display_tools() {
    [ "$(uname -s)" = Linux ] || return 0
    local missing=()
    command -v Xvfb >/dev/null && command -v xvfb-run >/dev/null || missing+=(xvfb xauth)
    command -v xdotool >/dev/null || missing+=(xdotool)
    [ ${#missing[@]} = 0 ] || want_packages "${missing[@]}"
}

# unseen COMMAND: lets it open its windows where nobody sees them.
unseen() {
    if [ "$(uname -s)" = Linux ]; then
        env -u WAYLAND_DISPLAY xvfb-run -a -s "-screen 0 1280x720x24" "$@"
    else
        "$@"
    fi
}

# build PROJECT [OPTION]...: the first build takes minutes, so it says what it does. In a terminal one line is enough.
build() {
    if [ ! -t 1 ]; then
        dotnet build "$@" --nologo -v minimal
        return
    fi
    local log status=0
    log=$(mktemp)
    dotnet build "$@" --nologo -v minimal --tl:off | tee "$log" | while IFS= read -r line; do
        # What is done already mustn't hide how far the rest has got.
        [[ $line != *" made, "*" s" ]] || continue
        # Not wrapped: only the last row of a long line could be replaced.
        printf '\r\033[K\033[?7l%s\033[?7h' "$line"
    done || status=$?
    printf '\r\033[K'
    [ $status = 0 ] || cat "$log"
    rm "$log"
    return $status
}
