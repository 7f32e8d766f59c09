using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Imitates players whose device sometimes shows a wrong time.</summary>
/// <remarks>First call <see cref="TestServices.Use"/> with the service of <see cref="TestAccounts"/>, because these players log in.</remarks>
static class DeviceClock
{
    /// <summary>Creates a player at level 20, with everything that players usually have then.</summary>
    public static async Task<GamePlayer> CreatePlayer()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildFullTown { level = 20, storage = 500 });
        return player;
    }

    /// <summary>Restarts the game and logs in while the device's clock shows the given time.</summary>
    /// <returns>The player of the new session.</returns>
    public static async Task<GamePlayer> RestartAt(Timestamp time, GamePlayer player)
    {
        player = await GamePlayer.Create(StoredProfile.Edit(player.Stored, status => status["frozenTime"] = time.value, nameof(Status)));
        player.MoveTo(time);
        await player.LogIn(new Status.AuthRequest { auth = Status.AuthData.Device("phone") });
        return player;
    }
}
