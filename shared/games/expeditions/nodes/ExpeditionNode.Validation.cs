namespace Corvane;

// Checks the goal when the game data is built.
public abstract partial class ExpeditionNode
{
    /// <inheritdoc/>
    /// <remarks>The errors are written for the game designers, in their language.</remarks>
    public override bool Validate(out string? error) => CheckSubtasks(out error) && CheckYield(out error) && base.Validate(out error);

    /// <summary>Checks that no two subtasks ask for the same item.</summary>
    bool CheckSubtasks(out string? error)
    {
        error = null;
        var items = GetSubtasks().OfType<ENodeHaveItems>().Select(task => task.items).ToList();
        var repeated = items.Find(item => items.Count(other => other == item) > 1);
        return !repeated.exists || Fail($"Повторяются айтемы {NameOf(repeated)} в подзадачах HaveItems", out error);
    }

    /// <summary>Checks that the other goals use up exactly as many items as this one yields, if it yields any.</summary>
    bool CheckYield(out string? error)
    {
        error = null;
        if (this is not IExpeditionItemProducer { ExpeditionItem: { Empty: false } made })
            return true;
        int consumed = owner.elements.OfType<IExpeditionItemConsumer>().Sum(CountConsumed);
        if (consumed != Total)
            return Fail($"Несовпадение количества предметов ({consumed} / {Total})", out error);
        return made.Validate(out error);
    }

    /// <summary>Returns how many of the items that this goal yields another goal needs.</summary>
    int CountConsumed(IExpeditionItemConsumer consumer) =>
        consumer.GetAllItems().Where(IsMine).Sum(stack => stack.amount) * ((ExpeditionNode)consumer).Total;

    /// <summary>Whether the stack contains items that this goal yields.</summary>
    bool IsMine(ItemStack stack) => stack.stackType == StackType.ExpeditionItem && stack.itemId == ItemId && stack.index == (int)fileId;

    static string NameOf(ItemStack stack)
    {
        if (stack.stackType == StackType.Currency)
            return ((CurrencyType)stack.index).ToString();
        if (GameData.As<GameItem>(stack.itemId) is not { } item)
            return stack.stackType.ToString();
        return item.caption.IsEmptyValue ? $"{stack.stackType} {item.itemIdAsString}" : item.caption.ToString();
    }
}
