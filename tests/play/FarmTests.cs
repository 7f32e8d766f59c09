namespace Corvane.Play;

/// <summary>The first minutes of a new player, in the real window.</summary>
public sealed class FarmTests
{
    const int Width = 1280, Height = 720;

    [Fact]
    public void WheatIsSownHarvestedAndStillThereTheNextDay()
    {
        using var game = new PlayedWindow("Client");
        game.WaitFor("The farm is on the screen.");
        Look(game, "play-1-farm");

        game.Click(Place(2, 6));
        Look(game, "play-2-fields");
        Swipe(game);
        Look(game, "play-3-sown");

        // The first field is too slow for somebody with diamonds. The button stands over it.
        var field = Place(2, 6);
        game.Click(field);
        Look(game, "play-4-growing");
        game.Click((field.X, field.Y - 81));
        game.WaitFor("source = RecipeSpeedup");
        Look(game, "play-5-ripe");

        game.Click(field);
        game.Do("sleep", "1");
        Swipe(game);
        game.WaitFor("source = RecipeComplete");
        Look(game, "play-6-harvested");

        game.Restart();
        game.WaitFor("The farm is on the screen.");
        Look(game, "play-7-next-day");
    }

    static void Look(PlayedWindow game, string name)
    {
        game.Do("sleep", "1");
        game.Save(name);
    }

    static void Swipe(PlayedWindow game)
    {
        var (from, to) = (Place(2, 6), Place(6, 6));
        game.Do("mousemove", $"{from.X}", $"{from.Y}", "mousedown", "1", "sleep", "0.1",
            "mousemove", $"{(from.X + to.X) / 2}", $"{(from.Y + to.Y) / 2}", "sleep", "0.1", "mousemove", $"{to.X}", $"{to.Y}", "sleep", "0.1", "mouseup", "1");
    }

    /// <summary>Where a point of the farm is seen when the game starts: the camera looks at (4, 5) from the lower side of the screen, 11 units of the world high.</summary>
    static (int X, int Y) Place(float x, float y)
    {
        const float PixelsPerUnit = Height / 11f, Steepness = .502f;
        float right = (x - 4 - (y - 5)) / MathF.Sqrt(2), down = (x - 4 + (y - 5)) / MathF.Sqrt(2) * Steepness;
        return ((int)(Width / 2 + right * PixelsPerUnit), (int)(Height / 2 + down * PixelsPerUnit));
    }
}
