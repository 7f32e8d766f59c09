namespace Corvane.Games;

/// <summary>Renders pictures of the plane for the popups that interrupt a race.</summary>
static class RacePhoto
{
    public const int Height = 420;

    /// <summary>Renders the flying plane, for the popup that asks whether to leave the race.</summary>
    public static RenderTarget TakeFlight(AirPlaneMiniGame game) =>
        game.Course.RenderPicture(game.Plane.CoursePosition + new Vector2(-60, -20), 2.15f, 632, Height);

    /// <summary>Renders the plane after a crash: it lies in the reeds, and a duck sits on its wing.</summary>
    public static RenderTarget TakeCrash(AirPlaneMiniGame game)
    {
        var course = game.Course;
        var position = new Vector2(game.Plane.CoursePosition.X - 60, -4);
        var scene = course.Object.AddChild(CreateCrash(course));
        scene.Position = course.At(position);
        // Hides the flying plane and everything else on the lanes.
        game.Sky.Active = false;
        var photo = course.RenderPicture(position + new Vector2(118, 46), 1.88f, 992, Height);
        game.Sky.Active = true;
        scene.Destroy();
        return photo;
    }

    /// <summary>Creates the crashed plane and what is around it. Positions are relative to the plane, in UI units on the course.</summary>
    static SceneObject CreateCrash(RaceCourse course)
    {
        var scene = new SceneObject("Crash");
        Add("reeds1", -180, -84, scale: 1.1f);
        Add("reeds2", -100, -134, turn: 40);
        Add("reeds1", 190, -94, scale: 1.2f, turn: 80);
        Add("reeds2", 270, -4);
        Add("reeds1", -240, 56);
        Add("duck", 0, 0, height: 1.6f);
        Add(PlaneView.Model, 0, 0, height: .1f, scale: 1.15f).Rotation = Rotation.FromDegrees(0, -122, 62);
        return scene;

        SceneObject Add(string name, float x, float y, float height = 0, float scale = 1, float turn = 0)
        {
            var model = scene.AddChild(App.Assets.Get<Model>(name).Build());
            model.Position = course.At(new(x, y), height);
            model.Rotation = Rotation.FromDegrees(0, turn, 0);
            model.Scale = new(scale);
            return model;
        }
    }
}
