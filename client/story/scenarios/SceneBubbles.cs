using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

/// <summary>The speech bubbles of a scenario. Besides the newest one, the previous one stays visible if both fit side by side.</summary>
/// <param name="objects">The characters and objects of the scenario. Bubbles avoid their faces and lights.</param>
sealed class SceneBubbles(IReadOnlyList<SceneObject> objects)
{
    SceneBubble? _previous, _newest;

    /// <summary>Moves a new bubble so that it hides as little as possible, and closes the earlier ones for which there is no room.</summary>
    public void Add(SceneBubble bubble)
    {
        bubble.MakeRoomFor([.. FindFaces(except: bubble.Speaker), .. FindLights()]);
        Close(ref _previous);
        if (_newest != null && IsInTheWay(_newest, bubble))
            Close(ref _newest);
        (_previous, _newest) = (_newest, bubble);
    }

    public void CloseAll()
    {
        Close(ref _previous);
        Close(ref _newest);
    }

    static void Close(ref SceneBubble? bubble) => Utils.Take(ref bubble).Alive()?.Close();

    static bool IsInTheWay(SceneBubble earlier, SceneBubble next) =>
        earlier.Speaker == next.Speaker || earlier.Area.Overlaps(next.Area) || earlier.Area.Overlaps(FindFace(next.Speaker));

    IEnumerable<RectF> FindFaces(CharacterBehaviour except) =>
        objects.Select(thing => thing.Alive()?.Get<CharacterBehaviour>()).OfType<CharacterBehaviour>().Where(person => person != except).Select(FindFace);

    /// <summary>Finds the lanterns of the town, whether they are lit or not, and lights that the scenario has created, for example on a boat.</summary>
    IEnumerable<RectF> FindLights()
    {
        const float Radius = .3f;
        var lanterns = StoriesData.Instance!.chapters.Select(chapter => chapter.lantern).Where(cell => cell != default).Select(FieldSpace.ToWorldWithHeight);
        var created = objects.Where(thing => thing.Alive()?.Get<LanternGlow>() != null).Select(thing => thing.WorldPosition);
        return lanterns.Concat(created).Select(light => FindArea(light, -Radius, Radius));
    }

    /// <summary>Returns the screen area of a character's upper half, which contains the face.</summary>
    static RectF FindFace(CharacterBehaviour person)
    {
        float height = person.Bounds.Max.Y * person.Object.Scale.Y;
        return FindArea(person.Object.WorldPosition, height / 2, height);
    }

    /// <summary>Returns a square area of the screen that reaches from one height above a position to another, in world units.</summary>
    static RectF FindArea(Vector3 position, float low, float high)
    {
        var world = WorldController.Instance!;
        Vector2 bottom = world.WorldToScreenPos(position + new Vector3(0, low, 0)), top = world.WorldToScreenPos(position + new Vector3(0, high, 0));
        var half = new Vector2((top.Y - bottom.Y) / 2, 0);
        return RectF.FromCorners(bottom - half, top + half);
    }
}
