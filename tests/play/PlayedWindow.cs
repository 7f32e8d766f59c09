using System.Collections.Concurrent;
using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Runtime.CompilerServices;
using Corvane.Client.Tests;
using Engine;

namespace Corvane.Play;

/// <summary>Runs a program in a real window on a virtual display, and controls it with the mouse and the keyboard of the system.</summary>
public sealed class PlayedWindow : IDisposable
{
    /// <summary>The timeout of all waits. On an idle computer, every wait is much shorter.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(3);

    /// <summary>The minimum number of checks before the wait for a condition fails. On a slow computer, this extends the timeout.</summary>
    const int LeastTries = 1800;

    readonly string _screen = Directory.CreateTempSubdirectory("corvane-play").FullName;
    readonly Process _display;
    readonly string _displayName;
    readonly string[] _command;
    readonly List<string> _log = [];
    readonly BlockingCollection<string> _answers = [];
    Process _program;
    int _read;

    /// <param name="project">The name of the program's folder below <c>artifacts/bin</c>.</param>
    /// <param name="arguments">The arguments with which the program starts.</param>
    public PlayedWindow(string project, params string[] arguments)
    {
        // With -fbdir, the display stores its pixels in a file, from which pictures are saved. The display is larger than the window,
        // because otherwise the window wouldn't get its full size.
        // Without -noreset, the display would restart when its last program ends, and refuse a program that starts at that moment.
        _display = Start("Xvfb", ["-displayfd", "1", "-screen", "0", "1440x810x24", "-fbdir", _screen, "-nolisten", "tcp", "-noreset"]);
        _displayName = ":" + _display.StandardOutput.ReadLine();
        string folder = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../..", project, new DirectoryInfo(AppContext.BaseDirectory).Name));
        // The program may have another name than its folder, and the folder may contain further programs.
        string[] programs = [.. Directory.GetFiles(folder, "*.runtimeconfig.json").Select(settings => settings.Replace(".runtimeconfig.json", ".dll"))];
        _command = [programs.FirstOrDefault(path => Path.GetFileNameWithoutExtension(path) == project) ?? programs.Single(), .. arguments];
        StartProgram();
    }

    /// <summary>Destroys the window, which ends the program with an error, and starts the program again. Its stored data remain.</summary>
    /// <param name="meanwhile">Called while the program is closed, with the folder of its data. May be null.</param>
    public void Restart(Action<string>? meanwhile = null)
    {
        Do("search", "--name", ".", "windowclose");
        if (!_program.WaitForExit(Patience))
            throw new TimeoutException($"The program is still running {Patience.TotalMinutes} minutes after its window was closed.");
        _program.Dispose();
        meanwhile?.Invoke(DataFolder);
        StartProgram();
    }

    /// <summary>Kills the program without a warning, as in a power cut, and starts it again.</summary>
    public void Crash()
    {
        _program.Kill();
        _program.WaitForExit();
        _program.Dispose();
        StartProgram();
    }

    /// <summary>Starts the program again while it is still running. Waits until the new process has ended, and returns its output.</summary>
    public string StartSecond()
    {
        using var second = Start("dotnet", _command);
        if (!second.WaitForExit(Patience))
            second.Kill();
        return second.StandardOutput.ReadToEnd();
    }

    /// <summary>Runs a function inside the program, between two frames, and returns the result as text.</summary>
    /// <param name="question">The function. It can't use any variables of the test.</param>
    public string Ask<T>(Func<T> question)
    {
        _program.StandardInput.WriteLine(question.Method.MetadataToken);
        if (!_answers.TryTake(out string? answer, Patience) || answer.StartsWith(StartupHook.Failure, StringComparison.Ordinal))
            throw new InvalidOperationException($"{answer ?? "The program hasn't responded."} Its output:\n{Log}");
        return answer;
    }

    /// <summary>Waits until a condition is true inside the program.</summary>
    public void WaitUntil(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string? text = null) =>
        Repeat(() => Ask(condition) == bool.TrueString, text);

    /// <summary>Waits until an object exists and doesn't move. UI components must also be clickable. Returns the object's position in the window.</summary>
    public (int X, int Y) Find(Func<Component?> thing, [CallerArgumentExpression(nameof(thing))] string? text = null) => FindAll(thing, text)[0];

    /// <summary>Waits until several objects exist and don't move. UI components must also be clickable. Returns the objects' positions in the window.</summary>
    public (int X, int Y)[] Find(Func<IEnumerable<Component>> things, [CallerArgumentExpression(nameof(things))] string? text = null) => FindAll(things, text);

    public void Click(Func<Component?> thing, [CallerArgumentExpression(nameof(thing))] string? text = null) => Click(Find(thing, text));

    /// <summary>Waits until an object can be clicked, and clicks it. Returns without a click if <paramref name="isTooLate"/> returns true first.</summary>
    public void ClickUnless(Func<bool> isTooLate, Func<Component?> thing, [CallerArgumentExpression(nameof(thing))] string? text = null)
    {
        (int X, int Y)[] positions = [];
        Repeat(() => (positions = FindPositions(thing)).Length > 0 || Ask(isTooLate) == bool.TrueString, text);
        if (positions is [var position])
            Click(position);
    }

    /// <summary>Returns the positions of some objects in the window, or an empty array if one of them is a UI component that can't be clicked.</summary>
    public (int X, int Y)[] FindPositions<T>(Func<T> things) => Parse(Ask(things));

    /// <summary>Waits until the program logs a line that contains the text. Lines that earlier calls have already read are ignored.</summary>
    /// <returns>The rest of the line, after the text.</returns>
    public string WaitFor(string text)
    {
        var watch = Stopwatch.StartNew();
        lock (_log)
            while (true)
            {
                for (; _read < _log.Count; _read++)
                    if (_log[_read].IndexOf(text, StringComparison.Ordinal) is >= 0 and var at)
                        return _log[_read++][(at + text.Length)..];
                if (watch.Elapsed > Patience || _program.HasExited)
                    throw new TimeoutException($"The program hasn't logged '{text}'. Its output:\n{Log}");
                Monitor.Wait(_log, 100);
            }
    }

    /// <summary>Waits until the program logs the position of an object, in a line such as <c>button at 12 34</c>, and returns this position.</summary>
    public (int X, int Y) WaitForPosition(string name)
    {
        string[] numbers = WaitFor($"{name} at ").Split(' ');
        return (int.Parse(numbers[0], CultureInfo.InvariantCulture), int.Parse(numbers[1], CultureInfo.InvariantCulture));
    }

    /// <summary>Moves the mouse or types with <c>xdotool</c>. The arguments may be <c>mousemove 10 20 click 1</c>, for example.</summary>
    public void Do(params ReadOnlySpan<string> words)
    {
        using var hand = Start("xdotool", [.. words]);
        Finish(hand);
    }

    /// <summary>Clicks at a position, then waits for a moment, like a real player.</summary>
    public void Click((int X, int Y) position) => Do("mousemove", Text(position.X), Text(position.Y), "click", "1", "sleep", "0.3");

    /// <summary>Drags from the first position through the others to the last one, as fast as a real player.</summary>
    public void Drag(params ReadOnlySpan<(int X, int Y)> through)
    {
        List<string> words = ["mousemove", Text(through[0].X), Text(through[0].Y), "mousedown", "1"];
        foreach (var position in through[1..])
            words.AddRange(["sleep", "0.1", "mousemove", Text(position.X), Text(position.Y)]);
        Do([.. words, "mouseup", "1"]);
    }

    /// <summary>Waits until the program has drawn its current state.</summary>
    public void WaitForFrame()
    {
        for (int i = 0; i < 2; i++)
            Ask(() => 0);
    }

    /// <summary>Sets the layouts of the keyboard, such as "us,ru". Only letters of these layouts can be typed.</summary>
    public void UseKeyboard(string layouts)
    {
        using var keyboard = Start("setxkbmap", [layouts]);
        Finish(keyboard);
    }

    /// <summary>Saves a picture of the display in the folder <c>pictures</c> beside the compiled tests, and returns its path.</summary>
    public string Save(string name) => XwdPicture.Save(Path.Combine(_screen, "Xvfb_screen0"), name);

    public void Dispose()
    {
        foreach (var process in (Process[])[_program, _display])
        {
            if (!process.HasExited)
                process.Kill(entireProcessTree: true);
            process.WaitForExit();
            process.Dispose();
        }
        Directory.Delete(_screen, recursive: true);
    }

    string Log => string.Join('\n', _log);

    string DataFolder => Directory.CreateDirectory(Path.Combine(_screen, "data")).FullName;

    (int X, int Y)[] FindAll<T>(Func<T> things, string? text)
    {
        string last = "";
        Repeat(() => last == (last = Ask(things)) && last != "", text);
        return Parse(last);
    }

    /// <param name="answer">The x and y of each position, all separated by spaces.</param>
    static (int X, int Y)[] Parse(string answer) =>
        [.. answer.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(number => int.Parse(number, CultureInfo.InvariantCulture))
            .Chunk(2)
            .Select(pair => (pair[0], pair[1]))];

    void Repeat(Func<bool> isDone, string? text)
    {
        var watch = Stopwatch.StartNew();
        for (int tries = 1; !isDone(); tries++)
        {
            if (watch.Elapsed > Patience && tries > LeastTries)
                throw new TimeoutException($"This condition was never true: {text}. {Save("stuck")} shows the screen. The program's output:\n{Log}");
            Thread.Sleep(50);
        }
    }

    void Note(string? line)
    {
        if (line == null)
            return;
        if (line.StartsWith(StartupHook.Answer, StringComparison.Ordinal))
        {
            _answers.Add(line[StartupHook.Answer.Length..]);
            return;
        }
        lock (_log)
        {
            _log.Add(line);
            Monitor.PulseAll(_log);
        }
    }

    [MemberNotNull(nameof(_program))]
    void StartProgram()
    {
        _program = Start("dotnet", _command);
        _program.OutputDataReceived += (_, line) => Note(line.Data);
        _program.ErrorDataReceived += (_, line) => Note(line.Data);
        _program.BeginOutputReadLine();
        _program.BeginErrorReadLine();
        // Moves the window into the corner of the display, so that positions in the window are also positions on the display.
        Repeat(() => _program.HasExited || Try("search", "--onlyvisible", "--name", ".", "windowmove", "0", "0"), "The window is open");
    }

    /// <summary>Runs <c>xdotool</c>, and returns whether it has succeeded. It fails if the window doesn't exist.</summary>
    bool Try(params ReadOnlySpan<string> words)
    {
        using var hand = Start("xdotool", [.. words]);
        hand.StandardError.ReadToEnd();
        hand.WaitForExit();
        return hand.ExitCode == 0;
    }

    Process Start(string program, IEnumerable<string> arguments)
    {
        var start = new ProcessStartInfo(program, arguments)
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            UseShellExecute = false
        };
        if (_displayName != null)
            start.Environment["DISPLAY"] = _displayName;
        // The program gets its own data folder, so that the developer's saved game stays as it is.
        start.Environment["XDG_DATA_HOME"] = DataFolder;
        start.Environment[StartupHook.ClockAhead] = TestCalendar.ToFirstDay.ToString("c", CultureInfo.InvariantCulture);
        start.Environment["DOTNET_STARTUP_HOOKS"] = typeof(StartupHook).Assembly.Location;
        return Process.Start(start) ?? throw new InvalidOperationException($"{program} didn't start.");
    }

    static void Finish(Process process)
    {
        string errors = process.StandardError.ReadToEnd();
        process.WaitForExit();
        if (process.ExitCode != 0)
            throw new InvalidOperationException($"{process.StartInfo.FileName} failed: {errors}");
    }

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
