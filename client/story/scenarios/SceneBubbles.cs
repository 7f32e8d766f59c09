using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

/// <summary>The speech bubbles of a scenario. Besides the newest one, the previous one stays visible if both fit side by side.</summary>
/// <param name="objects">The characters and objects of the scenario. Bubbles avoid their faces and lights.</param>
sealed class SceneBubbles(IReadOnlyList<SceneObject> objects)
{
    readonly List<SceneBubble> _open = [];

    /// <summary>Moves a new bubble so that it hides as little as possible, and closes the earlier ones for which there is no room.</summary>
    public void Add(SceneBubble bubble)
    {
        var faces = objects.Where(thing => !thing.IsDestroyed && thing != bubble.Speaker.Object).Select(FindFace).OfType<RectF>();
        var lanterns = StoriesData.Instance!.chapters.Select(chapter => chapter.lantern).Where(lantern => lantern != default);
        bubble.MakeRoomFor([.. faces, .. lanterns.Select(lantern => FindLight(ScenarioStep.ToWorld(lantern)))]);
        // At most one of the earlier bubbles can stay.
        if (_open.Count > 1)
            Close(_open[0]);
        if (_open is [var previous] && IsInTheWay(previous, bubble))
            Close(previous);
        _open.Add(bubble);
    }

    public void CloseAll() => _open.ToList().ForEach(Close);

    void Close(SceneBubble bubble)
    {
        _open.Remove(bubble);
        bubble.Alive()?.Close();
    }

    static bool IsInTheWay(SceneBubble previous, SceneBubble next) =>
        previous.Speaker == next.Speaker
        || previous.Overlaps(next)
        || FindFace(next.Speaker.Object) is { } face && previous.Hides(face);

    /// <summary>Returns the screen area that bubbles shouldn't hide: a character's upper half, or a lantern's light. Null for other objects.</summary>
    static RectF? FindFace(SceneObject thing)
    {
        if (thing.Get<CharacterBehaviour>() is not { } person)
            return thing.Get<LanternGlow>() == null ? null : FindLight(thing.WorldPosition);
        float height = person.Bounds.Max.Y * thing.Scale.Y;
        return FindArea(thing.WorldPosition, height / 2, height);
    }

    /// <summary>Returns the screen area of a lantern's light, whether it is lit or not.</summary>
    static RectF FindLight(Vector3 position) => FindArea(position, -.3f, .3f);

    /// <summary>Returns a square area of the screen that reaches from one height above a position to another, in world units.</summary>
    static RectF FindArea(Vector3 position, float low, float high)
    {
        var world = WorldController.Instance!;
        Vector2 bottom = world.WorldToScreenPos(position + new Vector3(0, low, 0)), top = world.WorldToScreenPos(position + new Vector3(0, high, 0));
        var half = new Vector2((top.Y - bottom.Y) / 2, 0);
        return RectF.FromCorners(bottom - half, top + half);
    }
}
