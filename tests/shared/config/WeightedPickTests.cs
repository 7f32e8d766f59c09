/*
 * Tests random picks by weight and random selections from lists. xUnit creates the class anew for
 * each test, so each gets its own player, whose generator supplies the random numbers. Tests set
 * the next number directly to hit exact boundaries between elements.
 */
using Corvane.Modules;

namespace Corvane.Tests;

public sealed class WeightedPickTests : IDisposable
{
    readonly TestPlayer _player = new();

    public void Dispose() => _player.Dispose();

    /// <summary>
    /// Row i awards i + 1 coins, so the amount of a picked stack tells which row it was.
    /// </summary>
    static DropTableItem[] Rows(params int[] weights) =>
        [.. weights.Select((weight, i) => new DropTableItem { weight = weight, item = ItemStack.Money(i + 1) })];

    /// <param name="weights">The weights of the elements.</param>
    /// <param name="draw">The random number, in hundredths of a weight: weights with a sum of 4 use the numbers 0 to 399.</param>
    /// <param name="picked">The expected element, counted from 1.</param>
    [Theory]
    [InlineData("1 1 2", 0, 3)]
    [InlineData("1 1 2", 200, 3)]
    [InlineData("1 1 2", 201, 2)]
    [InlineData("1 1 2", 300, 2)]
    [InlineData("1 1 2", 399, 1)]
    [InlineData("0 5 0", 0, 3)]
    [InlineData("0 5 0", 1, 2)]
    [InlineData("0 0 0", 7, 3)]
    [InlineData("4", 399, 1)]
    public void LowestRandomNumbersPickTheLastElement(string weights, uint draw, int picked)
    {
        // For "1 1 2", draws 0 to 200 pick the third element, 201 to 300 the second and 301 to 399
        // the first. A boundary belongs to the later element, so draw 0 picks the last one even if
        // its weight is 0.
        _player.SetNextRandom(draw);
        int sum = 0;
        Assert.Equal(picked, Rows([.. weights.Split(' ').Select(int.Parse)]).SelectItem(ref sum).amount);
    }

    [Fact]
    public void PickFromAnEmptyListUsesOneRandomNumber()
    {
        int sum = 0;
        _player.Seed(0);
        Assert.Equal(ItemStack.None, Rows().SelectItem(ref sum));
        // This is the second number after seed 0, which shows that the empty pick used up the
        // first.
        Assert.Equal(4185338271u, RNG.Instance.Next());
    }

    [Fact]
    public void WeightForNothingIsAddedToTheFirstRow()
    {
        var block = new DropTableBlock { items = Rows(3, 1), weightNothing = 4 };
        block.Init();
        // Init makes the weights 3 + 4 = 7 and 1, so there are 800 draws. Draws 0 to 100 pick the
        // second row, 101 times, and the other 699 pick the first.
        var picks = Enumerable.Range(0, 800).CountBy(draw =>
        {
            _player.SetNextRandom((uint)draw);
            return block.GetOneItem().amount;
        }).ToDictionary();
        Assert.Equal(new() { [1] = 699, [2] = 101 }, picks);
    }

    [Fact]
    public void RandomElementsKeepTheOrderOfTheList()
    {
        int[] numbers = [.. Enumerable.Range(1, 9)];
        Assert.Equal(numbers, numbers.GetRandomElements(20));
        Assert.Empty(numbers.GetRandomElements(0));
        var some = numbers.GetRandomElements(4);
        Assert.Equal(some.Distinct().Order(), some);
        // Sorting the shuffled list must give back all nine numbers, so none is lost or doubled.
        Assert.Equal(numbers, numbers.ToList().Shuffle().Order());
    }
}
