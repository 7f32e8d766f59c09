namespace Corvane.Games;

/// <summary>The characters who wait for the plane at the finish of a race, on the lower bank of the river.</summary>
public sealed class RaceGuests(RaceCourse course) : Component
{
    /// <summary>The characters, with their positions relative to the middle lane at the finish, in UI units.</summary>
    static readonly (string Model, float X, float Y, float Size, float Turn)[] Guests =
    [
        ("ray", -190, -374, 2.4f, -60), ("sam", -400, -454, 2.6f, -66), ("lisa", -650, -404, 2.6f, -60),
        ("zazoza", 490, -454, 2.1f, -10), ("ocean", 700, -454, 2.9f, -20), ("lily", 960, -404, 2.6f, -20),
    ];

    public void MoveTo(float finish) => Object.Position = course.At(new(finish, 0));

    /// <summary>Loads the characters. The race can already begin, because the finish isn't visible yet.</summary>
    public async Task Load()
    {
        var models = await Task.WhenAll(Guests.Select(guest => App.Assets.BuildAsync(guest.Model)));
        if (IsDestroyed)
            return;
        foreach (var (guest, model) in Guests.Zip(models))
        {
            model.Scale = new(guest.Size);
            model.Rotation = Rotation.FromDegrees(0, guest.Turn, 0);
            Object.AddChild(model);
            model.Position = course.At(new(guest.X, guest.Y));
            var source = App.Assets.Get<Model>(guest.Model);
            // Some models, such as the cat, don't have the animation "joy".
            var joy = source.Clip("joy") ?? source.Clip("idle")!;
            RaceCourse.PlayOutOfStep(model, joy, guest.X);
        }
    }
}
