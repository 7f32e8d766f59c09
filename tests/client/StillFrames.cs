using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Checks how much the game does while nothing happens.</summary>
static class StillFrames
{
    /// <summary>Checks that the game neither allocates memory nor computes the layout in frames in which nothing happens.</summary>
    /// <param name="game">The running game.</param>
    /// <param name="situation">What the player sees at the moment, for the failure message.</param>
    public static void CheckStill(this StartedGame game, string situation)
    {
        const int Frames = 200;
        var busy = new List<FrameCost>();
        for (int i = 0; i < Frames; i++)
        {
            game.App.Frames();
            if (game.App.LastFrame is { AllocatedBytes: > 0 } or { LayoutPasses: > 0 })
                busy.Add(game.App.LastFrame);
        }
        // A few frames may be busy, for example because a rabbit hops or the client contacts the server.
        Assert.True(busy.Count <= Frames / 5, $"{situation}: {string.Join("; ", busy)}");
    }
}
