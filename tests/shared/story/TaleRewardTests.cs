using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Plays the game's own tales, and restarts the game after each step.</summary>
public sealed class TaleRewardTests
{
    static readonly TaleData[] All = [GlobalConfigs.Instance.tales.shallowWater!, GlobalConfigs.Instance.tales.labStory!];

    GamePlayer _player = null!;

    [Theory]
    [InlineData(true), InlineData(false)]
    public async Task TalesGiveTheirRewardsExactlyOnce(bool saysYes)
    {
        _player = await GamePlayer.Create();
        await _player.Play(new TestRequests.BuildTown { level = 20 });
        // Timed actions have no deadline before this tutorial.
        await _player.Play(new Modules.Tutorial.Start { id = TutorialId.TalesTimepress });
        await _player.Play(new Modules.Tutorial.Complete { id = TutorialId.TalesTimepress });
        foreach (var tale in All)
        {
            var answers = tale.Actions.OfType<DefaultTaleActionData>().Where(task => saysYes && task.choiceEnabled).Select(task => task.choiceData!).ToArray();
            ItemStack[] costs = [.. tale.Actions.OfType<DefaultTaleActionData>().Select(task => task.Cost), .. answers.SelectMany(answer => answer.cost)];
            ItemStack[] promised =
            [
                .. tale.startTaleReward,
                .. tale.Actions.SelectMany(task => task.extraReward),
                .. answers.SelectMany(answer => answer.reward)
            ];
            await _player.Give(costs);
            // Also counts diamonds and the tale's reward items. The tale must not change the diamonds, and must leave no reward items behind.
            var kinds = promised.Concat(costs).Append(ItemStack.SpecialItem(tale.rewardItem!, 1)).Append(ItemStack.Cash(1))
                .Select(stack => stack.WithAmount(1)).Distinct().ToArray();
            int[] before = Count(kinds);

            await Hear(tale, saysYes);

            Assert.Equal(kinds.Select((kind, i) => (kind, before[i] + Sum(promised, kind) - Sum(costs, kind))), kinds.Zip(Count(kinds)));
        }
        Assert.Equal(
            All.SelectMany(tale => tale.rewards).Select(row => row.reward.name),
            _player.Inventory.pendingChests.Select(pending => pending.chest!.name));
    }

    async Task Hear(TaleData tale, bool saysYes)
    {
        for (int steps = 0; !_player.Server<Tales>().IsComplete(tale); steps++)
        {
            Assert.True(steps < 100);
            var step = _player.Ask(new SimulatedPlayerTales().PlayTale)!;
            if (step is Tales.CompleteTaleAction done)
                done.choiceResult &= saysYes;
            await _player.Play(step);
            if (step is Tales.StartTimepressAction { action: { } timed })
                await _player.Give(_player.Server<Tales>().GetProgress(timed)!.cost!);
            _player = await GamePlayer.Create(_player.Stored);
        }
    }

    static int Sum(ItemStack[] stacks, ItemStack kind) => stacks.Where(stack => stack.WithAmount(1).Equals(kind)).Sum(stack => stack.amount);

    int[] Count(ItemStack[] kinds) => [.. kinds.Select(kind => _player.Inventory.Count(kind))];
}
