using System.Globalization;
using System.Reflection;
using Corvane;
using Corvane.Client.Tests;
using Engine;

/// <summary>
/// The eyes of a test inside the program that it plays. .NET runs this there before the program itself, because
/// <see cref="Corvane.Play.PlayedWindow"/> asks for it. From then on each line of input names a function of this assembly,
/// which runs between two frames, and whose result goes back.
/// </summary>
/// <remarks>The name, and that there is no namespace, are what .NET looks for.</remarks>
static class StartupHook
{
    public const string Answer = "answer: ", Failure = "failed: ";

    /// <summary>Name of the environment variable that says how far the program's clock is ahead: the same each time it is opened.</summary>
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

    /// <summary>Things are told by where a pointer meets them; nothing, while it would meet something else or wouldn't be heard.</summary>
    static string Tell(object? result) => result switch
    {
        UIComponent part => IsReachable(part) ? Tell(part.Rect.ScreenAt(.5f, .5f)) : "",
        EntityBehaviour entity => Tell(WorldController.Instance!.WorldToScreenPos(entity.Object.WorldPosition)),
        IEnumerable<Component> several => TellAll([.. several.Select(Tell)]),
        IEnumerable<Vector2> way => string.Join(' ', way.Select(place => Tell(place))),
        // Pointers count from the upper edge.
        Vector2 place => string.Create(CultureInfo.InvariantCulture, $"{place.X:0} {App.Window.Size.Y - place.Y:0}"),
        _ => $"{result}",
    };

    /// <summary>Nothing, until a pointer can meet each of them.</summary>
    static string TellAll(string[] places) => places.Contains("") ? "" : string.Join(' ', places);

    static bool IsReachable(UIComponent part)
    {
        var found = new List<SceneObject>();
        App.Pointers.Find(part.Rect.ScreenAt(.5f, .5f), found);
        return part.IsRunning && found is [var front, ..] && (front == part.Object || front.IsBelow(part.Object)) && App.Pointers.TakesClicks(front);
    }
}
