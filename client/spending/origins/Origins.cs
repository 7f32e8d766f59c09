namespace Corvane.Spending;

/// <summary>Finds the place from which an item comes, or where the player can complete a task.</summary>
public static class Origins
{
    static IReadOnlyList<Origin> All => Features.All<Origin>();

    /// <summary>Returns the place from which an item comes, or null if there is none to show.</summary>
    public static Origin? Of(ItemStack stack) =>
        (stack.item is { } item ? Of(GetSource(item.itemId)) : null) ?? All.FirstOrDefault(origin => origin.Gives(stack));

    public static Origin? Of(ItemSource? source) => source == null ? null : All.FirstOrDefault(origin => origin.Source == source);

    /// <summary>Returns a place where the player can complete a task now. If there are several, chooses one at random.</summary>
    public static Origin? Of(QuestStep task)
    {
        var triggers = TriggersOf(task);
        return All.Random(origin => (origin.Serves(task) || triggers.Contains(origin.Trigger)) && origin.IsOpen);
    }

    /// <summary>Returns how an item is produced. If ships and planes bring it, returns the port, because the planes' islands may still be locked.</summary>
    static ItemSource? GetSource(ItemId item) => ItemsMap.Instance.GetSource(item) switch
    {
        ItemSource.Hydroplane when ItemsMap.Instance.ComesByShip(item) => ItemSource.Cargoport,
        var source => source,
    };

    static Quests.QuestTrigger?[] TriggersOf(QuestStep task) => task switch
    {
        GenericTriggerStep step => [step.trigger],
        OrderCompleteStep => [Quests.QuestTrigger.OrderCompleted],
        AnyOrderCompleteStep => [.. AnyOrderCompleteStep.Triggers],
        _ => [],
    };
}
