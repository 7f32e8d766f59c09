using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Takes players to the sorting yard, and through rounds of its puzzle.</summary>
static class BlastSteps
{
    /// <summary>The name of the level with which each player begins.</summary>
    public const string FirstLevel = "firstCart";

    /// <summary>The current player's level of the puzzle.</summary>
    public static EcoBlastLevel Level => Blast.InstanceReadonly.level!;

    /// <summary>Creates a player who has just built the sorting yard.</summary>
    public static async Task<GamePlayer> CreatePlayer()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 12 });
        await Validate(player);
        return player;
    }

    /// <summary>Asks the server to repair the module <see cref="Blast"/>. The client sends the same request after a login.</summary>
    public static async Task Validate(GamePlayer player)
    {
        await player.RunOnServer(new Status.ValidateModules { validateList = [nameof(Blast)] });
        player.Reload();
    }

    /// <summary>Completes the tutorials. Before that, the first level is repeated, and rounds have other rewards.</summary>
    public static async Task FinishTutorials(GamePlayer player)
    {
        foreach (var id in new[] { TutorialId.Blast, TutorialId.BlastChest })
        {
            await player.Play(new Modules.Tutorial.Start { id = id });
            await player.Play(new Modules.Tutorial.Complete { id = id });
        }
    }

    /// <summary>Plays a round and wins it. Checks that this costs one unit of energy, which the player gets for it.</summary>
    public static async Task<Blast.CompleteResponse> WinRound(GamePlayer player)
    {
        await player.Give(ItemStack.BlastEnergy(1));
        await player.Exchange(new Blast.Start(), [ItemStack.BlastEnergy(1)], reward: []);
        await player.Play(new Cheat.CompleteEcoBlastLevel());
        return await player.Exchange(new Blast.Complete { timezone = GameTime.timezone }, price: [], response =>
            [.. response.levelReward ?? [], .. response.unlockReward ?? [], .. (response.dailyRewards ?? []).SelectMany(daily => daily.reward)]);
    }
}
