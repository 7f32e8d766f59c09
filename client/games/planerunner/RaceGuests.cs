namespace Corvane.Games;

/// <summary>The characters who wait for the plane at the finish of a race, on the lower bank of the river.</summary>
public sealed class RaceGuests(RaceCourse course) : Component
{
    /// <summary>The characters: name, position from the finish on the middle lane in UI units, scale, direction in degrees, and animation.</summary>
    static readonly RaceScenery.Thing[] Guests =
    [
        new("ray", -190, -374, 2.4f, -60, "joy"), new("sam", -400, -454, 2.6f, -66, "joy"), new("lisa", -650, -404, 2.6f, -60, "joy"),
        new("zazoza", 490, -454, 2.1f, -10, "idle"), new("ocean", 700, -454, 2.9f, -20, "joy"), new("lily", 960, -404, 2.6f, -20, "joy"),
    ];

    /// <summary>Moves all characters together to the finish, which is at this position along the course.</summary>
    public void MoveTo(float finish) => Object.Position = course.At(new(finish, 0));

    /// <summary>Creates the characters. The race can already begin, because the finish isn't visible yet.</summary>
    public async Task Load()
    {
        var models = await Task.WhenAll(Guests.Select(guest => guest.Create(course)));
        if (IsDestroyed)
            return;
        foreach (var model in models)
            Object.AddChild(model);
    }
}
