namespace Corvane.Gallery;

/// <summary>A river that runs from the left of the screen to the right, with meadows on both sides.</summary>
public abstract class RiverPage : ScreenPage
{
    /// <summary>With this turn, models look straight at the player.</summary>
    protected const float Front = -45;

    /// <summary>How high a race is flown, in cells.</summary>
    protected const float Up = 1.2f;

    protected RiverPage() => World.AddChild(LandPage.CreateCamera(0, 0, 11));

    /// <param name="far">Where the water begins on the screen, from the top.</param>
    /// <param name="near">Where it ends.</param>
    protected void ShowRiver(float far, float near)
    {
        var land = new RiverLand();
        land.AddMeadow((x, y) => Seen(x, y));
        float middle = (far + near) / 2, half = Vector2.Distance(Cell(960, middle), Cell(960, near));
        land.AddRiver([Cell(-200, middle), Cell(2120, middle)], [half, half], .9f);
        land.Build(World, this);
    }

    /// <summary>The river of a race. Its pieces scroll, and those that have gone by come again from the right.</summary>
    protected async Task AddRaceRiver()
    {
        const float middle = 556, length = 694;
        for (int i = 0; i < 4; i++)
        {
            var piece = await Stand("raceRiver", 960 + (i - 1.5f) * length, middle, turn: Front);
            piece.Find("raceRiver/water")!.Get<MeshRenderer>()!.Material = Own(LandPage.CreateWater());
        }
    }

    /// <summary>In the air, so that it is seen at that point of the screen.</summary>
    protected Task<SceneObject> Fly(string model, float x, float y, float size, float turn, float up, string movement = "idle") => Stand(model, x, y + Seen(0, 0).Y - Seen(0, 0, up).Y, size, turn, up, movement);
}
