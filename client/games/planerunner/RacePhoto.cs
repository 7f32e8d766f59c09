namespace Corvane.Games;

/// <summary>Renders pictures of the plane for the popups that interrupt a race.</summary>
static class RacePhoto
{
    const int Height = 420;

    /// <summary>Renders the flying plane, for the popup that asks whether to leave the race.</summary>
    public static RenderTarget TakeFlight(AirPlaneMiniGame game) =>
        game.Course.RenderPicture(game.Plane.CoursePosition + new Vector2(-60, -20), 2.15f, 632, Height);

    /// <summary>Renders the plane after a crash: it lies in the reeds, and a duck sits on its wing.</summary>
    public static RenderTarget TakeCrash(AirPlaneMiniGame game)
    {
        var (course, plane) = (game.Course, game.Plane.CoursePosition);
        var position = new Vector2(plane.X - 60, -4);
        List<SceneObject> things = [];
        foreach (var (model, x, y, size, turn) in ((string, float, float, float, float)[])
            [
                ("reeds1", -180, -84, 1.1f, 0), ("reeds2", -100, -134, 1, 40), ("reeds1", 190, -94, 1.2f, 80), ("reeds2", 270, -4, 1, 0),
                ("reeds1", -240, 56, 1, 0), ("duck", 0, 0, 1, 0),
            ])
        {
            var thing = App.Assets.Get<Model>(model).Build();
            (thing.Scale, thing.Rotation) = (new(size), Rotation.FromDegrees(0, turn, 0));
            thing.Position = course.At(position + new Vector2(x, y), model == "duck" ? 1.6f : 0);
            things.Add(thing);
        }
        var crashed = App.Assets.Get<Model>(PlaneView.Model).Build();
        crashed.Rotation = Rotation.FromDegrees(0, -122, 0) * Rotation.FromDegrees(0, 0, 62);
        crashed.Scale = new(1.15f);
        crashed.Position = course.At(position, .1f);
        things.Add(crashed);
        foreach (var thing in things)
            course.Object.AddChild(thing);
        game.Sky.Active = false;
        var photo = course.RenderPicture(position + new Vector2(118, 46), 1.88f, 992, Height);
        game.Sky.Active = true;
        foreach (var thing in things)
            thing.Destroy();
        return photo;
    }
}
