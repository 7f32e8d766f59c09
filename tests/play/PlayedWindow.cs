using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using Corvane.Client.Tests;
using Engine;

namespace Corvane.Play;

/// <summary>Runs a program in a real window on a virtual display, and controls it with the mouse and the keyboard of the system.</summary>
/// <remarks>
/// Tests also run functions inside the program, for example to find out where its buttons are: see <see cref="Ask"/>. For that, .NET loads the tests into the
/// program and calls <see cref="StartupHook"/>. It receives the number that the compiler has given to the function, and writes the result to the output.
/// </remarks>
public sealed class PlayedWindow : IDisposable
{
    /// <summary>The timeout of all waits. On an idle computer, every wait is much shorter.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(3);

    /// <summary>The minimum number of checks before the wait for a condition fails. On a slow computer, this extends the timeout.</summary>
    const int LeastTries = 1800;

    /// <summary>The regular expression that matches every name of a window. The program's window is the only one on the display.</summary>
    const string AnyName = ".";

    /// <summary>The number of the left mouse button in the arguments of <see cref="Control"/>.</summary>
    const string LeftButton = "1";

    readonly VirtualDisplay _display = new();
    readonly ProgramOutput _output = new();
    readonly string[] _command;
    Process _program;

    /// <param name="project">The name of the program's folder below <c>artifacts/bin</c>.</param>
    /// <param name="arguments">The arguments with which the program starts.</param>
    public PlayedWindow(string project, params string[] arguments)
    {
        // The last part of both the tests' and the program's folder is the build configuration, such as "release".
        string folder = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../..", project, new DirectoryInfo(AppContext.BaseDirectory).Name));
        // The program may have another name than its folder, and the folder may contain further programs.
        string[] programs = [.. Directory.GetFiles(folder, "*.runtimeconfig.json").Select(settings => settings.Replace(".runtimeconfig.json", ".dll"))];
        _command = [programs.FirstOrDefault(path => Path.GetFileNameWithoutExtension(path) == project) ?? programs.Single(), .. arguments];
        StartProgram();
    }

    /// <summary>The program's own data folder, so that the developer's saved game stays as it is.</summary>
    string DataFolder => Directory.CreateDirectory(Path.Combine(_display.Folder, "data")).FullName;

    /// <summary>Destroys the window, which ends the program with an error, and starts the program again. Its stored data remain.</summary>
    /// <param name="meanwhile">Called while the program is closed, with the folder of its data. May be null.</param>
    public void Restart(Action<string>? meanwhile = null)
    {
        Control("search", "--name", AnyName, "windowclose");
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
        using var second = StartProcess();
        var output = new ProgramOutput();
        output.Follow(second);
        if (!second.WaitForExit(Patience))
            second.Kill();
        // Without a timeout, this also waits for the last lines of the output.
        second.WaitForExit();
        return output.Log;
    }

    // Functions inside the program. They run on its main thread, and can't use any variables of the test.

    /// <summary>Runs a function inside the program and returns the result as text.</summary>
    public string Ask<T>(Func<T> question) => RunInProgram(question);

    /// <summary>Runs a function inside the program and returns the resulting number.</summary>
    public int AskNumber(Func<int> question) => int.Parse(Ask(question), CultureInfo.InvariantCulture);

    /// <summary>Runs a function inside the program.</summary>
    public void Run(Action action) => RunInProgram(action);

    /// <summary>Returns whether a condition is true inside the program.</summary>
    public bool Is(Func<bool> condition) => Ask(condition) == bool.TrueString;

    /// <summary>Waits until a condition is true inside the program.</summary>
    public void WaitUntil(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string? text = null) => Repeat(() => Is(condition), text);

    /// <summary>Waits until an object exists and doesn't move. UI components must also be clickable. Returns the object's position in the window.</summary>
    public (int X, int Y) Find(Func<Component?> thing, [CallerArgumentExpression(nameof(thing))] string? text = null) => WaitForPositions(thing, text)[0];

    /// <summary>Waits until several objects exist and don't move. UI components must also be clickable. Returns the objects' positions in the window.</summary>
    public (int X, int Y)[] Find(Func<IEnumerable<Component>> things, [CallerArgumentExpression(nameof(things))] string? text = null) =>
        WaitForPositions(things, text);

    /// <summary>Returns where some objects are now, without waiting. Returns an empty array if one of them is a UI component that can't be clicked.</summary>
    public (int X, int Y)[] FindPositions<T>(Func<T> things) => Parse(Ask(things));

    // The log

    /// <summary>Waits until the program logs a line that contains the text. Lines that earlier calls have already read are ignored.</summary>
    /// <returns>The rest of the line, after the text.</returns>
    public string WaitFor(string text)
    {
        var watch = Stopwatch.StartNew();
        return _output.WaitFor(text, canWait: () => watch.Elapsed <= Patience && !_program.HasExited);
    }

    /// <summary>Waits until the program logs the position of an object, in a line such as <c>button at 12 34</c>, and returns this position.</summary>
    public (int X, int Y) WaitForPosition(string name) => Parse(WaitFor($"{name} at "))[0];

    // Mouse and keyboard

    /// <inheritdoc cref="VirtualDisplay.Control"/>
    public void Control(params ReadOnlySpan<string> words) => _display.Control(words);

    public void Click(Func<Component?> thing, [CallerArgumentExpression(nameof(thing))] string? text = null) => Click(Find(thing, text));

    /// <summary>Clicks at a position, then waits for a moment, like a real player.</summary>
    public void Click((int X, int Y) position) => Control([.. MouseAt(position), "click", LeftButton, "sleep", "0.3"]);

    /// <summary>Waits until an object can be clicked, and clicks it. Returns without a click if <paramref name="isTooLate"/> returns true first.</summary>
    public void ClickUnless(Func<bool> isTooLate, Func<Component?> thing, [CallerArgumentExpression(nameof(thing))] string? text = null)
    {
        (int X, int Y)[] positions = [];
        Repeat(() =>
        {
            positions = FindPositions(thing);
            return positions.Length > 0 || Is(isTooLate);
        }, text);
        if (positions is [var position])
            Click(position);
    }

    /// <summary>Drags from the first position through the others to the last one, as fast as a real player.</summary>
    public void Drag(params ReadOnlySpan<(int X, int Y)> through)
    {
        List<string> words = [.. MouseAt(through[0]), "mousedown", LeftButton];
        foreach (var position in through[1..])
            words.AddRange(["sleep", "0.1", .. MouseAt(position)]);
        Control([.. words, "mouseup", LeftButton]);
    }

    /// <summary>Presses the mouse button at a position, and holds it until <see cref="ReleaseAt"/> is called.</summary>
    public void Press((int X, int Y) position) => Control([.. MouseAt(position), "mousedown", LeftButton]);

    /// <summary>Moves the mouse to a position, and releases its button there a moment later, like a real player.</summary>
    public void ReleaseAt((int X, int Y) position) => Control([.. MouseAt(position), "sleep", "0.3", "mouseup", LeftButton]);

    /// <summary>Presses and releases a key.</summary>
    /// <param name="key">The name that the X Window System gives to the key, such as <c>Escape</c>.</param>
    public void PressKey(string key) => Control("key", key);

    /// <inheritdoc cref="VirtualDisplay.UseKeyboard"/>
    public void UseKeyboard(string layouts) => _display.UseKeyboard(layouts);

    /// <summary>Waits until the program has drawn its current state.</summary>
    public void WaitForFrame()
    {
        // In each frame, functions run before the program draws. So the frame of the first one has been drawn when the second one runs.
        for (int i = 0; i < 2; i++)
            Run(() => { });
    }

    /// <inheritdoc cref="VirtualDisplay.Save"/>
    public string Save(string name) => _display.Save(name);

    public void Dispose()
    {
        VirtualDisplay.End(_program);
        _display.Dispose();
    }

    /// <param name="answer">The x and y of each position, all separated by spaces.</param>
    static (int X, int Y)[] Parse(string answer) =>
        [.. answer.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(number => int.Parse(number, CultureInfo.InvariantCulture))
            .Chunk(2)
            .Select(pair => (pair[0], pair[1]))];

    /// <summary>Returns the arguments with which <see cref="Control"/> moves the mouse to a position.</summary>
    static string[] MouseAt((int X, int Y) position) =>
        ["mousemove", position.X.ToString(CultureInfo.InvariantCulture), position.Y.ToString(CultureInfo.InvariantCulture)];

    string RunInProgram(Delegate function)
    {
        // The compiler stores the variables that a function uses in fields of its target. Members of the test itself are such variables, too.
        bool usesVariables = function.Target?.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Length > 0;
        if (usesVariables)
            throw new ArgumentException("The function uses variables of the test, which don't exist inside the program.", nameof(function));
        // StartupHook finds the function by this number. ProgramOutput recognises the answer by its prefix.
        _program.StandardInput.WriteLine(function.Method.MetadataToken);
        string? answer = _output.TakeAnswer(Patience);
        if (answer == null || answer.StartsWith(StartupHook.Failure, StringComparison.Ordinal))
            throw new InvalidOperationException($"{answer ?? "The program hasn't responded."} Its output:\n{_output.Log}");
        return answer;
    }

    /// <summary>Waits until the positions of some objects are the same twice in a row, and returns them.</summary>
    (int X, int Y)[] WaitForPositions<T>(Func<T> things, string? text)
    {
        string last = "";
        Repeat(() =>
        {
            string before = last;
            last = Ask(things);
            return last != "" && last == before;
        }, text);
        return Parse(last);
    }

    /// <summary>Checks a condition again and again until it is true.</summary>
    /// <param name="isDone">The condition.</param>
    /// <param name="text">The source code of the condition, for the message of a failed test.</param>
    void Repeat(Func<bool> isDone, string? text)
    {
        var watch = Stopwatch.StartNew();
        for (int tries = 1; !isDone(); tries++)
        {
            if (watch.Elapsed > Patience && tries > LeastTries)
                throw new TimeoutException($"This condition was never true: {text}. {Save("stuck")} shows the screen. The program's output:\n{_output.Log}");
            Thread.Sleep(50);
        }
    }

    [MemberNotNull(nameof(_program))]
    void StartProgram()
    {
        _program = StartProcess();
        _output.Follow(_program);
        // Moves the window into the corner of the display, so that positions in the window are also positions on the display.
        Repeat(() => _program.HasExited || _display.TryControl("search", "--onlyvisible", "--name", AnyName, "windowmove", "0", "0"), "The window is open");
    }

    Process StartProcess()
    {
        var program = new ProcessStartInfo("dotnet", _command);
        program.Environment["XDG_DATA_HOME"] = DataFolder;
        program.Environment[StartupHook.ClockAhead] = TestCalendar.ToFirstDay.ToString("c", CultureInfo.InvariantCulture);
        program.Environment["DOTNET_STARTUP_HOOKS"] = typeof(StartupHook).Assembly.Location;
        return _display.Start(program);
    }
}
