/*
 * Builds a reward list of cash and random items, all with the same amount, and passes it to
 * DropItemsCheats.Drop on each click.
 */
using Corvane.Services;

namespace Cheats.Widgets;

/// <summary>Shows diamonds and random items flying to the counters, without giving them to the player.</summary>
public sealed class TestDropCheats() : BaseCheatWidget("Drop test", weight: 2)
{
    int _types = 1, _value = 1000;

    protected override void OnDraw(DebugGui gui)
    {
        using (gui.BeginHorizontalWithLabel("Types", LabelWidth))
            _types = Math.Clamp(gui.IntField(_types, FieldWidth), 1, 50);
        using (gui.BeginHorizontalWithLabel("Max Values", LabelWidth))
            _value = Math.Clamp(gui.IntField(_value, FieldWidth), 1, 10_000);
        if (gui.Button("Drop"))
            DropItemsCheats.Drop(PickRewards());
    }

    ItemStack[] PickRewards()
    {
        // A copy, because Shuffle reorders the array in place.
        var items = CorvaneSharedLogic.All<ItemData>().ToArray();
        Random.Shared.Shuffle(items);
        // Cash counts as one of the types: 1 gives only cash, 5 gives cash and four different
        // items.
        return [ItemStack.Cash(_value), .. items.Take(_types - 1).Select(item => new ItemStack(StackType.Item, _value, item.itemId))];
    }
}
