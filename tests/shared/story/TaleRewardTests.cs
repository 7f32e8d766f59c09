using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Plays the game's own tales, and restarts the game after each step.</summary>
public sealed class TaleRewardTests
{
    static readonly TaleData[] GameTales = [GlobalConfigs.Instance.tales.shallowWater!, GlobalConfigs.Instance.tales.labStory!];

    /// <param name="saysYes">The answer to all questions. A yes has a price and a reward of its own.</param>
    [Theory]
    [InlineData(true), InlineData(false)]
    public async Task TalesGiveTheirRewardsExactlyOnce(bool saysYes)
    {
        var player = await CreatePlayer();
        foreach (var tale in GameTales)
        {
            ItemStack[] costs = GetCosts(tale, saysYes);
            ItemStack[] rewards = GetRewards(tale, saysYes);
            await player.Give(costs);
            var before = player.Ask(Possessions.Read);

            player = await PlayToEnd(player, tale, saysYes);

            var after = player.Ask(Possessions.Read);
            Assert.Equal(Possessions.DescribeChanges(costs, rewards), Possessions.DescribeChanges(before, after));
        }
        Assert.Equal(GameTales.SelectMany(GetChests), player.Inventory.pendingChests.Select(pending => pending.chest!));
    }

    /// <summary>Creates a player who has completed the tutorial about timed actions. Before it, they have no deadline.</summary>
    static async Task<GamePlayer> CreatePlayer()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 20 });
        await player.Play(new Modules.Tutorial.Start { id = TutorialId.TalesTimepress });
        await player.Play(new Modules.Tutorial.Complete { id = TutorialId.TalesTimepress });
        return player;
    }

    static ItemStack[] GetCosts(TaleData tale, bool saysYes) =>
    [
        .. tale.Actions.OfType<DefaultTaleActionData>().Select(action => action.Cost),
        .. GetAcceptedOffers(tale, saysYes).SelectMany(offer => offer.cost),
    ];

    static ItemStack[] GetRewards(TaleData tale, bool saysYes) =>
    [
        .. tale.startTaleReward,
        .. tale.Actions.SelectMany(action => action.extraReward),
        .. GetAcceptedOffers(tale, saysYes).SelectMany(offer => offer.reward),
        .. GetChests(tale).Select(chest => ItemStack.Chest(chest, 1)),
    ];

    static IEnumerable<FixedChest> GetChests(TaleData tale) => tale.rewards.Select(row => row.reward);

    /// <summary>Returns the prices and rewards of all questions in the tale, or nothing if the player says no.</summary>
    static IEnumerable<DefaultTaleActionData.ChoiceData> GetAcceptedOffers(TaleData tale, bool saysYes) =>
        tale.Actions.OfType<DefaultTaleActionData>().Where(action => saysYes && action.choiceEnabled).Select(action => action.choiceData!);

    /// <returns>The player after the last restart.</returns>
    static async Task<GamePlayer> PlayToEnd(GamePlayer player, TaleData tale, bool saysYes)
    {
        for (int steps = 0; !player.Server<Tales>().IsComplete(tale); steps++)
        {
            Assert.True(steps < 100, $"The tale {tale.name} never ends.");
            var step = player.Ask(new SimulatedPlayerTales().PlayTale)!;
            // The simulated player says yes whenever it can pay.
            if (step is Tales.CompleteTaleAction { choiceResult: true } answer)
                answer.choiceResult = saysYes;
            await player.Play(step);
            if (step is Tales.StartTimepressAction { action: { } timed })
                await player.Give(player.Server<Tales>().GetProgress(timed)!.cost!);
            player = await GamePlayer.Create(player.Stored);
        }
        return player;
    }
}
