# Functions for ./play and ./test. Most check that the machine has everything that the game needs.
# As root on Debian, they install missing packages. Otherwise they print what to install.

export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_SKIP_FIRST_TIME_EXPERIENCE=1

stop() { echo "$1" >&2; exit 1; }

command -v dotnet >/dev/null || stop "Install the .NET 10 SDK first."
command -v npm >/dev/null || stop "Install Node.js 20 or newer first: icons and fonts come from npm packages."

# has_library NAME: whether the linker finds the library. On Debian, only root's PATH contains the folder of ldconfig. A pipe into `grep -q` would
# sometimes fail, because grep can close it before ldconfig has written everything.
has_library() { [[ "$(PATH=$PATH:/usr/sbin:/sbin ldconfig -p 2>/dev/null)" == *"$1"* ]]; }

# want_packages PACKAGE...: installs Debian packages, or stops and names them.
want_packages() {
    if command -v apt-get >/dev/null && [ "$(id -u)" = 0 ]; then
        echo "Installing: $*"
        { apt-get install -y --no-install-recommends "$@" || { apt-get update && apt-get install -y --no-install-recommends "$@"; }; } >/dev/null 2>&1 ||
            stop "Could not install: $*"
    else
        stop "Install these packages first (Debian's names): $*"
    fi
}

# want_graphics: the libraries that a window needs on Linux. macOS and Windows include them.
want_graphics() {
    [ "$(uname -s)" = Linux ] || return 0
    local missing=()
    has_library libGL.so.1 || missing+=(libgl1 libgl1-mesa-dri)
    has_library libEGL.so.1 || missing+=(libegl1 libegl-mesa0)
    has_library libX11.so.6 || missing+=(libx11-6 libxext6 libxcursor1 libxi6 libxrandr2 libxss1 libxkbcommon0)
    [ ${#missing[@]} = 0 ] || want_packages "${missing[@]}"
}

# want_display: stops if there is no display. Called before the build, which takes minutes.
want_display() {
    [ "$(uname -s)" != Linux ] || [ -n "${DISPLAY:-}${WAYLAND_DISPLAY:-}${SDL_VIDEO_DRIVER:-}" ] || stop "There is no display to open a window on."
}

# want_display_tools: a virtual display, and a tool that clicks on it.
want_display_tools() {
    [ "$(uname -s)" = Linux ] || return 0
    local missing=()
    command -v Xvfb >/dev/null && command -v xvfb-run >/dev/null || missing+=(xvfb xauth)
    command -v xdotool >/dev/null || missing+=(xdotool)
    [ ${#missing[@]} = 0 ] || want_packages "${missing[@]}"
}

# unseen COMMAND: runs the command on a virtual display. Its number is random, because killed displays of other users block theirs, and xvfb-run
# tries only ten numbers in a row.
unseen() {
    if [ "$(uname -s)" = Linux ]; then
        env -u WAYLAND_DISPLAY xvfb-run -n $((100 + RANDOM)) -a -s "-screen 0 1280x720x24" "$@"
    else
        "$@"
    fi
}

# available_memory: prints how much memory is available to new programs, in MB, or nothing if that can't be read.
available_memory() {
    if [ "$(uname -s)" = Darwin ]; then
        vm_stat | awk '/page size of/ { size = $8 } /^Pages (free|inactive|speculative):/ { pages += $3 }
            END { if (pages * size) print int(pages * size / 1048576) }'
    else
        # The last of these lines counts: MemAvailable on Linux. Git Bash on Windows has only MemFree, which means the same there.
        awk '/^Mem(Free|Available):/ { kb = $2 } END { if (kb) print int(kb / 1024) }' /proc/meminfo
    fi 2>/dev/null || true
}

# process_count MB: prints how many processes to run at the same time if each can need this much memory: one per core, or fewer if there is too
# little memory for that.
process_count() {
    local count=${NUMBER_OF_PROCESSORS:-$(getconf _NPROCESSORS_ONLN)} memory
    memory=$(available_memory)
    if [ -n "$memory" ] && [ $((memory / $1)) -lt "$count" ]; then
        count=$((memory / $1))
    fi
    echo $((count > 0 ? count : 1))
}

# build PROJECT [OPTION]...: builds the project and shows the progress, since the first build takes minutes. A terminal shows it in a single line.
build() {
    if [ ! -t 1 ]; then
        dotnet build "$@" --nologo -v minimal
        return
    fi
    local log status=0
    log=$(mktemp)
    dotnet build "$@" --nologo -v minimal --tl:off | tee "$log" | while IFS= read -r line; do
        line=${line%$'\r'}
        # Skip reports of finished steps: they would replace the progress of the others.
        [[ $line != *" created, "*" s" ]] || continue
        # Turn off line wrapping: only the last row of a wrapped line could be replaced.
        printf '\r\033[K\033[?7l%s\033[?7h' "$line"
    done || status=$?
    printf '\r\033[K'
    [ $status = 0 ] || cat "$log"
    rm "$log"
    return $status
}
