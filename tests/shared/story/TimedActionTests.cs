using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks for which items the timed actions of a tale ask, and how much time they give.</summary>
[Collection(nameof(SmallConfiguration))]
public class TimedActionTests
{
    /// <summary>The player has half an hour plus the production time for a timed action. All times here are in minutes.</summary>
    /// <param name="good">The name of the item that the action asks for.</param>
    /// <param name="amount">The number of these items.</param>
    /// <param name="usual">The time at the default difficulty, rounded down to whole half hours.</param>
    /// <param name="hard">The time at high difficulty: rounded up to whole half hours, then half an hour less, but at least half an hour.</param>
    /// <param name="exact">The time at the default difficulty if rounding is turned off.</param>
    [Theory]
    [InlineData("cake", 3, 150, 120, 150)]
    [InlineData("bread", 3, 30, 30, 45)]
    [InlineData("milk", 13, 90, 60, 90)] // Six animals produce at the same time.
    [InlineData("plank", 5, 30, 30, 30)] // Planks can't be produced.
    [InlineData("rye", int.MaxValue, 86400, 86370, 86400)]
    public void TimedActionGivesTimeForTheProductionOfItsItems(string good, int amount, int usual, int hard, int exact)
    {
        using var player = new TestPlayer(level: 5);
        var generator = new TimepressActionGenerator
        {
            difficulty =
            {
                difficulties = [new()
                {
                    difficulty = TimepressActionGenerator.Difficulty.High, roundToFloor = false,
                    extraDuration = Duration.Minutes(30), addExtraDuration = false
                }]
            },
        };
        var cost = ItemStack.Item(Item(good), amount);
        Assert.Equal(usual, generator.GenerateDuration(cost, TimepressActionGenerator.Difficulty.Default).value / 60);
        Assert.Equal(hard, generator.GenerateDuration(cost, TimepressActionGenerator.Difficulty.High).value / 60);
        generator.durationMultiple = Duration.Zero;
        Assert.Equal(exact, generator.GenerateDuration(cost, TimepressActionGenerator.Difficulty.Default).value / 60);
    }

    /// <summary>A timed action asks for an item that no other action asks for, as long as there is such an item.</summary>
    /// <param name="asked">The items that other actions already ask for.</param>
    /// <param name="possible">The items that a new action can ask for.</param>
    [Theory]
    [InlineData("", "bread cake corn egg milk wheat yeast")]
    [InlineData("cake corn milk yeast", "bread egg wheat")]
    [InlineData("bread cake corn egg milk wheat yeast", "bread cake corn egg milk wheat yeast")]
    [InlineData("bread cake corn egg milk wheat yeast cake", "bread corn egg milk wheat yeast")]
    public void TimedActionsAskForDifferentItems(string asked, string possible)
    {
        using var player = new TestPlayer(level: 5);
        var tale = player.Module<Tales>().progress = new() { id = TestTales.Rush };
        foreach (string good in asked.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            tale.actions[(FileId)tale.actions.Count] = new() { actionData = TestTales.Rush.Actions.First(), cost = [ItemStack.Item(Item(good), 1)] };
        var drawn = new SortedSet<string>();
        for (int i = 0; i < 100; i++)
        {
            var cost = new TimepressActionGenerator().GenerateCost(actionComplexity: 30);
            var item = cost.item!;
            Assert.Equal((int)Math.Ceiling(30 / Math.Max(item.complexity, 1)), cost.amount);
            drawn.Add(item.name);
        }
        Assert.Equal(possible, string.Join(' ', drawn));
    }

    static ItemData Item(string name) => GameData.All<ItemData>().Single(item => item.name == name);
}
