using System.Globalization;
using System.Reflection;
using Corvane;
using Corvane.Client.Tests;
using Engine;

/// <summary>Runs functions of a test inside the program that <see cref="Corvane.Play.PlayedWindow"/> has started.</summary>
/// <remarks>
/// Each line that the program receives names such a function. The function runs on the main thread, and its result is written to the program's output.
/// .NET calls <see cref="Initialize"/> before the program itself starts. For that, the class must have this name and no namespace.
/// </remarks>
static class StartupHook
{
    public const string Answer = "answer: ", Failure = "failed: ";

    /// <summary>The environment variable for the difference between the program's clock and the real time, in the format of <see cref="TimeSpan"/>.</summary>
    public const string ClockAhead = "PLAYED_CLOCK_AHEAD";

    public static void Initialize()
    {
        GameTime.Clock = new TestCalendar(TimeSpan.Parse(Environment.GetEnvironmentVariable(ClockAhead)!, CultureInfo.InvariantCulture));
        LocalServer.Seed = 1;
        new Thread(Listen) { IsBackground = true }.Start();
    }

    static void Listen()
    {
        while (Console.ReadLine() is { } question)
            App.Post(() => Console.WriteLine(Answer + Run(int.Parse(question, CultureInfo.InvariantCulture))));
    }

    static string Run(int question)
    {
        // The program's output then says why a click had no effect. Messages of failed tests contain this output.
        App.Pointers.ExplainsIgnored = true;
        var function = typeof(StartupHook).Module.ResolveMethod(question)!;
        try
        {
            return Tell(function.Invoke(Activator.CreateInstance(function.DeclaringType!, nonPublic: true), null));
        }
        catch (TargetInvocationException failure)
        {
            return Failure + failure.InnerException!.Message;
        }
    }

    /// <summary>Converts a result to text. Objects become their positions in the window, UI components that can't be clicked now an empty text.</summary>
    static string Tell(object? result) => result switch
    {
        UIComponent part => IsReachable(part) ? Tell(part.Rect.ScreenAt(.5f, .5f)) : "",
        EntityBehaviour entity => Tell(WorldController.Instance!.WorldToScreenPos(entity.Object.WorldPosition)),
        IEnumerable<Component> several => TellAll([.. several.Select(Tell)]),
        IEnumerable<Vector2> points => string.Join(' ', points.Select(position => Tell(position))),
        // The test measures positions from the top of the window, the engine from the bottom.
        Vector2 position => string.Create(CultureInfo.InvariantCulture, $"{position.X:0} {App.Window.Size.Y - position.Y:0}"),
        _ => $"{result}",
    };

    /// <summary>Joins the positions of several objects. Returns an empty text if one of the positions is empty.</summary>
    static string TellAll(string[] answers) => answers.Contains("") ? "" : string.Join(' ', answers);

    static bool IsReachable(UIComponent part)
    {
        var found = new List<SceneObject>();
        App.Pointers.Find(part.Rect.ScreenAt(.5f, .5f), found);
        return part.IsRunning && found is [var front, ..] && (front == part.Object || front.IsBelow(part.Object)) && App.Pointers.TakesClicks(front);
    }
}
