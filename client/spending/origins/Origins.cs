using Corvane.Modules;

namespace Corvane.Spending;

/// <summary>Knows where everything comes from.</summary>
public static class Origins
{
    static IReadOnlyList<Origin> All => Features.All<Origin>();

    /// <summary>Null for what comes from nowhere that could be shown.</summary>
    public static Origin? Of(ItemStack stack) =>
        (stack.item is { } item ? Of(GetSource(item.itemId)) : null) ?? All.FirstOrDefault(origin => origin.Gives(stack));

    public static Origin? Of(ItemSource? source) => source == null ? null : All.FirstOrDefault(origin => origin.Source == source);

    /// <summary>Any of the open places where the task can be done.</summary>
    public static Origin? Of(QuestStep task)
    {
        var triggers = TriggersOf(task);
        return All.Random(origin => (origin.Serves(task) || origin.Trigger is { } trigger && triggers.Contains(trigger)) && origin.IsOpen);
    }

    /// <summary>What comes by ship isn't sought on an island, which may still be closed.</summary>
    static ItemSource? GetSource(ItemId item) =>
        ItemsMap.Instance.GetSource(item) is var source && source == ItemSource.Hydroplane && ItemsMap.Instance.ComesByShip(item) ? ItemSource.Cargoport : source;

    static Quests.QuestTrigger[] TriggersOf(QuestStep task) => task switch
    {
        GenericTriggerStep step => [step.trigger],
        OrderCompleteStep => [Quests.QuestTrigger.OrderCompleted],
        AnyOrderCompleteStep => AnyOrderCompleteStep.Triggers,
        _ => [],
    };
}
