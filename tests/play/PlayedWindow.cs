using System.Collections.Concurrent;
using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Runtime.CompilerServices;
using Corvane.Client.Tests;
using Engine;

namespace Corvane.Play;

/// <summary>A program in a real window, played from outside: on a display of its own, with clicks and keys that come from the system.</summary>
public sealed class PlayedWindow : IDisposable
{
    /// <summary>Far more than any wait takes on a machine that has little else to do.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(3);

    /// <summary>As often it is asked in that time at ten frames a second. With fewer of them, time passes more slowly in the program than outside.</summary>
    const int LeastTries = 1800;

    readonly string _screen = Directory.CreateTempSubdirectory("corvane-play").FullName;
    readonly Process _display;
    readonly string _displayName;
    readonly string[] _command;
    readonly List<string> _log = [];
    readonly BlockingCollection<string> _answers = [];
    Process _program;
    int _read;

    /// <param name="project">Folder name of the built program below <c>artifacts/bin</c>.</param>
    /// <param name="arguments">For the program.</param>
    public PlayedWindow(string project, params string[] arguments)
    {
        // The screen is also a file, so pictures of it need no further tool. On a smaller one the window wouldn't have its full size.
        // Without "-noreset" the display begins anew when its last program leaves, and refuses whoever comes just then.
        _display = Start("Xvfb", ["-displayfd", "1", "-screen", "0", "1440x810x24", "-fbdir", _screen, "-nolisten", "tcp", "-noreset"]);
        _displayName = ":" + _display.StandardOutput.ReadLine();
        string folder = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../..", project, new DirectoryInfo(AppContext.BaseDirectory).Name));
        // The program may be called otherwise than its folder, and others that it uses may lie beside it.
        string[] programs = [.. Directory.GetFiles(folder, "*.runtimeconfig.json").Select(settings => settings.Replace(".runtimeconfig.json", ".dll"))];
        _command = [programs.FirstOrDefault(path => Path.GetFileNameWithoutExtension(path) == project) ?? programs.Single(), .. arguments];
        StartProgram();
    }

    /// <summary>Closes the program as a player does, and opens it again. It finds what it has stored.</summary>
    /// <param name="meanwhile">What happens to its data while it is closed.</param>
    public void Restart(Action<string>? meanwhile = null)
    {
        Do("search", "--name", ".", "windowclose");
        if (!_program.WaitForExit(Patience))
            throw new TimeoutException("The window was closed, but the program went on.");
        _program.Dispose();
        meanwhile?.Invoke(DataFolder);
        StartProgram();
    }

    /// <summary>The program is gone from one moment to the next, as when the power fails. Then it is opened again.</summary>
    public void Crash()
    {
        _program.Kill();
        _program.WaitForExit();
        _program.Dispose();
        StartProgram();
    }

    /// <summary>Runs a function inside the program, between two frames. It can use nothing from outside of it.</summary>
    public string Ask<T>(Func<T> question)
    {
        _program.StandardInput.WriteLine(question.Method.MetadataToken);
        if (!_answers.TryTake(out string? answer, Patience) || answer.StartsWith(StartupHook.Failure, StringComparison.Ordinal))
            throw new InvalidOperationException($"{answer ?? "No answer came."} The program said:\n{Log}");
        return answer;
    }

    /// <summary>Waits until the program is in that state.</summary>
    public void WaitUntil(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string? text = null) =>
        Repeat(() => Ask(condition) == bool.TrueString, text);

    /// <summary>Waits until something is there, stands still and can be met by the pointer.</summary>
    public (int X, int Y) Find(Func<Component?> thing, [CallerArgumentExpression(nameof(thing))] string? text = null) => FindAll(thing, text)[0];

    /// <summary>Waits until things are there and stand still.</summary>
    public (int X, int Y)[] Find(Func<IEnumerable<Component>> things, [CallerArgumentExpression(nameof(things))] string? text = null) => FindAll(things, text);

    public void Click(Func<Component?> thing, [CallerArgumentExpression(nameof(thing))] string? text = null) => Click(Find(thing, text));

    /// <summary>Clicks on something as soon as the pointer can meet it, or not at all when it is too late for that.</summary>
    public void ClickUnless(Func<bool> isTooLate, Func<Component?> thing, [CallerArgumentExpression(nameof(thing))] string? text = null)
    {
        (int X, int Y)[] places = [];
        Repeat(() => (places = Places(thing)).Length > 0 || Ask(isTooLate) == bool.TrueString, text);
        if (places is [var place])
            Click(place);
    }

    /// <summary>Where things are now. None, while the pointer can't meet each of them.</summary>
    public (int X, int Y)[] Places<T>(Func<T> things) => Parse(Ask(things));

    /// <summary>Waits for a line of the program's log that holds the text, after those waited for before, and gives what stands behind the text.</summary>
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
                    throw new TimeoutException($"'{text}' never came. The program said:\n{Log}");
                Monitor.Wait(_log, 100);
            }
    }

    /// <summary>Waits for a line such as <c>button at 12 34</c>.</summary>
    public (int X, int Y) WaitForPlace(string name)
    {
        string[] numbers = WaitFor($"{name} at ").Split(' ');
        return (int.Parse(numbers[0], CultureInfo.InvariantCulture), int.Parse(numbers[1], CultureInfo.InvariantCulture));
    }

    /// <summary>Runs <c>xdotool</c> with words such as <c>mousemove 10 20 click 1</c>.</summary>
    public void Do(params ReadOnlySpan<string> words)
    {
        using var hand = Start("xdotool", [.. words]);
        Finish(hand);
    }

    /// <summary>As a person does it: what comes next comes a moment later.</summary>
    public void Click((int X, int Y) place) => Do("mousemove", Text(place.X), Text(place.Y), "click", "1", "sleep", "0.3");

    /// <summary>Presses at the first place, goes through the others and lets go at the last, as fast as a person does.</summary>
    public void Drag(params ReadOnlySpan<(int X, int Y)> through)
    {
        List<string> words = ["mousemove", Text(through[0].X), Text(through[0].Y), "mousedown", "1"];
        foreach (var place in through[1..])
            words.AddRange(["sleep", "0.1", "mousemove", Text(place.X), Text(place.Y)]);
        Do([.. words, "mouseup", "1"]);
    }

    /// <summary>Waits until the program has drawn what it knows now.</summary>
    public void WaitForFrame()
    {
        for (int i = 0; i < 2; i++)
            Ask(() => 0);
    }

    /// <summary>Adds a layout to the keyboard, for letters that it lacks.</summary>
    public void UseKeyboard(string layouts)
    {
        using var keyboard = Start("setxkbmap", [layouts]);
        Finish(keyboard);
    }

    /// <summary>Saves what the display shows beside the test's results.</summary>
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

    /// <param name="answer">Of the program, when it was asked for places.</param>
    static (int X, int Y)[] Parse(string answer) =>
        [.. answer.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(number => int.Parse(number, CultureInfo.InvariantCulture)).Chunk(2).Select(place => (place[0], place[1]))];

    void Repeat(Func<bool> isDone, string? text)
    {
        var watch = Stopwatch.StartNew();
        for (int tries = 1; !isDone(); tries++)
        {
            if (watch.Elapsed > Patience && tries > LeastTries)
                throw new TimeoutException($"Never came true: {text}. {Save("stuck")} shows the screen. The program said:\n{Log}");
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
        // In the corner, places in the window are places on the screen.
        Repeat(() => _program.HasExited || Try("search", "--onlyvisible", "--name", ".", "windowmove", "0", "0"), "The window is open");
    }

    /// <summary>False when there is no such window, or no longer.</summary>
    bool Try(params ReadOnlySpan<string> words)
    {
        using var hand = Start("xdotool", [.. words]);
        hand.StandardError.ReadToEnd();
        hand.WaitForExit();
        return hand.ExitCode == 0;
    }

    Process Start(string program, IEnumerable<string> arguments)
    {
        var start = new ProcessStartInfo(program, arguments) { RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true, UseShellExecute = false };
        if (_displayName != null)
            start.Environment["DISPLAY"] = _displayName;
        // Nobody's own game is touched.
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
