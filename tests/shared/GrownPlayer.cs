using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Creates advanced players, for tests of what new players can't do yet.</summary>
static class GrownPlayer
{
    /// <summary>Creates a player with all buildings of the level and plenty of coins and diamonds.</summary>
    /// <param name="level">The player's level. On the last one, 40, players get no experience.</param>
    public static async Task<GamePlayer> Create(int level = 39)
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = level });
        await player.Give(ItemStack.Money(1_000_000), ItemStack.Cash(20_000));
        await StartTrade(player);
        return player;
    }

    /// <summary>Creates the first offers of the market, ships, planes and orders of the bureau, as the server does at the player's next start.</summary>
    public static Task StartTrade(GamePlayer player) => player.RunOnServer(new Status.ValidateModules
    {
        validateList = [nameof(Market), nameof(Cargoport), nameof(Hydroplanes), nameof(ArchitectureBureau)],
    });
}
