namespace Corvane.Client.Tests;

/// <summary>Observes what the player sees during a scenario: all faces, and at the end also the cat and the lanterns that have been lit.</summary>
sealed class ScenarioViewCheck : IScenarioObserver
{
    /// <summary>The name under which scenarios save the cat, and the beginning of the names of lit lanterns.</summary>
    const string Cat = "zazoza", Lantern = "light";

    /// <summary>The height of a character's face, relative to the character's height.</summary>
    const float FaceHeight = .9f;

    /// <summary>The height of each of the black bars above and below the picture, in pixels of the window in which tests run.</summary>
    const float BlackBar = 72;

    /// <summary>The names of all characters whose faces were hidden by a speech bubble.</summary>
    public List<string> HiddenFaces { get; } = [];

    /// <summary>The cat and the lanterns that the player didn't see when the last step ended.</summary>
    public List<string> HiddenObjects { get; private set; } = [];

    static WorldController World => WorldController.Instance!;

    void IScenarioObserver.OnCompleteStep(ScenarioStep step)
    {
        var scenario = Scenario.Active.Select(Scenario.Get).Single()!;
        if (step is ShowSceneMessageStep)
            HiddenFaces.AddRange(FindHiddenFaces(scenario));
        HiddenObjects = [.. FindHiddenObjects(scenario)];
    }

    static IEnumerable<string> FindHiddenFaces(Scenario scenario) =>
        from person in World.CurrentScene!.Object.AllBelow<CharacterBehaviour>().ToArray()
        where scenario.HasCharacter(person.data) && person.View is { Object.IsLive: true } && IsBehindBubble(FindFace(person))
        select person.data.assetName;

    /// <summary>Returns the screen position of a character's face.</summary>
    static Vector2 FindFace(CharacterBehaviour person)
    {
        float height = person.Bounds.Max.Y * person.Object.Scale.Y;
        return World.WorldToScreenPos(person.Object.WorldPosition + FaceHeight * height * Vector3.UnitY);
    }

    static IEnumerable<string> FindHiddenObjects(Scenario scenario)
    {
        var savedNames = scenario.Data.Nodes.OfType<IScenarioVarHolder>().SelectMany(step => step.ScenarioVars).Select(saved => saved.name).Distinct();
        return from name in savedNames
               where name == Cat || name.StartsWith(Lantern, StringComparison.Ordinal)
               let thing = scenario.GetObject(new SavedScenarioVar { name = name })
               where thing != null && !IsInView(thing)
               select name;
    }

    static bool IsInView(SceneObject thing)
    {
        var center = thing.WorldPosition + (thing.Get<CharacterBehaviour>()?.Bounds.Center ?? Vector3.Zero);
        var (position, window) = (World.WorldToScreenPos(center), App.Window.Size);
        bool isInPicture = position.X > 0 && position.X < window.X && position.Y > BlackBar && position.Y < window.Y - BlackBar;
        return isInPicture && !IsBehindBubble(position);
    }

    static bool IsBehindBubble(Vector2 position) =>
        World.CurrentScene!.UI.Object.AllBelow<SceneBubble>().ToArray().Any(bubble => bubble.Shown && bubble.Area.Contains(position));
}
