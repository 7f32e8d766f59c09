/*
 * Failed attempts to get items are what tells the bot which items it needs, and these tests check
 * that bookkeeping. Enough notes its needs in a buffer, which ApplyBuffer adds to the lasting
 * needs and ClearBuffer discards. The tests record needs through Fail, then check the counts,
 * priorities and choices that follow from them.
 */
using Corvane.Modules;
using Source.Bot;

namespace Corvane.Tests;

/// <summary>Checks how the bot decides which items are worth producing.</summary>
public sealed class NeedsTests : IDisposable
{
    static readonly ItemId Wheat = ContentFiles.Get<ItemData>("wheat").itemId, Egg = ContentFiles.Get<ItemData>("egg").itemId;

    /// <summary>
    /// Creating the player makes it the current profile. Initializers run in order, so this happens
    /// before _needs is created.
    /// </summary>
    readonly SimulationTestProfile _player = new(Timestamp.Now);
    readonly CorvaneRequestSharedContext _needs = new(new(1));

    public void Dispose() => Profile.current = null;

    [Fact]
    public void NeededItemsOfFailedAttemptsAddUpWithTheHighestPriority()
    {
        int held = _needs.inventory.Count(Wheat);
        Fail(() => _needs.Enough([Stack(Wheat, held + 3)], priority: 1));
        Fail(() => _needs.Enough([Stack(Wheat, held + 4)], priority: 0));
        // The missing amounts 3 and 4 add up, while the held amount counts once.
        Assert.Equal(held + 7, _needs.GetNeedCount(Wheat));
        Assert.True(_needs.IsUseful(Wheat, out int priority));
        Assert.Equal(1, priority);

        // ClearBuffer discards the eggs, so ApplyBuffer doesn't add them to the needed items.
        _needs.Enough(Stack(Egg, 5), priority: 9);
        _needs.ClearBuffer();
        _needs.ApplyBuffer();
        Assert.False(_needs.IsUseful(Egg, out _));
    }

    [Fact]
    public void ItemsInProductionAreNoLongerNeeded()
    {
        Fail(() => _needs.Enough([Stack(Egg, 6)], priority: 2));
        // Takes effect without ApplyBuffer: the 6 started eggs cover the 6 needed ones, although
        // the buffer is cleared next.
        _needs.MarkItemsAsStarted([Stack(Egg, 6)], priority: 0);
        _needs.ClearBuffer();
        Assert.Equal(0, _needs.GetNeedCount(Egg));
        Assert.False(_needs.IsUseful(Egg, out _));
    }

    [Fact]
    public void OptionWithTheMostUrgentItemIsChosen()
    {
        Fail(() => _needs.Enough([Stack(Egg, 1)], priority: 3));
        Fail(() => _needs.Enough([Stack(Wheat, 1000)], priority: 3));
        // Eggs and wheat share priority 3, so this also pins the tie: the eggs win, listed before
        // the wheat.
        Assert.Equal(("eggs", 3),
            _needs.CalculateMaxUseful<string>([([ItemStack.Money(5)], "coins"), ([Stack(Egg, 1)], "eggs"), ([Stack(Wheat, 1)], "wheat")]));
        Assert.Equal((null, -1), _needs.CalculateMaxUseful<string>([([ItemStack.Money(5)], "coins")]));
    }

    /// <summary>
    /// Clears the buffer first, so that only the needs of this attempt are applied.
    /// </summary>
    void Fail(Func<bool> attempt)
    {
        _needs.ClearBuffer();
        Assert.False(attempt());
        _needs.ApplyBuffer();
    }

    static ItemStack Stack(ItemId item, int amount) => new(StackType.Item, amount, item);
}
