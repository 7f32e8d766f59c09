namespace Corvane;

// Checks the goal when the game data is built or loaded. The errors are written for the game designers, in their language.
public abstract partial class ExpeditionNode
{
    public override bool Validate(out string? error)
    {
        error = CheckSubtasks() ?? CheckYield();
        return error is null && base.Validate(out error);
    }

    /// <summary>Returns an error if two subtasks ask for the same item. Otherwise returns null.</summary>
    string? CheckSubtasks()
    {
        // The operator == ignores the amounts, so 2 nails and 5 nails are the same item.
        var items = GetSubtasks().OfType<ENodeHaveItems>().Select(task => task.items).ToList();
        var repeated = items.Find(item => items.Count(other => other == item) > 1);
        return repeated.exists ? $"Повторяются айтемы {NameOf(repeated)} в подзадачах HaveItems" : null;
    }

    /// <summary>Returns an error unless the other goals use up exactly as many items as this one yields. Returns null if it yields none.</summary>
    string? CheckYield()
    {
        if (this is not IExpeditionItemProducer { ExpeditionItem: { Empty: false } made })
            return null;
        // The total is also the number of items that the goal yields.
        int consumed = owner.elements.Sum(CountConsumed);
        if (consumed != Total)
            return $"Несовпадение количества предметов ({consumed} / {Total})";
        made.Validate(out string? error);
        return error;
    }

    /// <summary>Returns how many of the items that this goal yields another goal needs.</summary>
    int CountConsumed(ExpeditionNode other)
    {
        if (other is not IExpeditionItemConsumer consumer)
            return 0;
        var mine = ItemStack.ExpeditionItem(this, 1);
        int eachTime = consumer.GetAllItems().Where(stack => stack == mine).Sum(stack => stack.amount);
        // A goal that must be reached several times needs the items each time.
        return eachTime * other.Total;
    }

    static string NameOf(ItemStack stack)
    {
        if (stack.stackType == StackType.Currency)
            return ((CurrencyType)stack.index).ToString();
        if (GameData.As<GameItem>(stack.itemId) is not { } item)
            return stack.stackType.ToString();
        return item.caption.IsEmptyValue ? $"{stack.stackType} {item.itemIdAsString}" : item.caption.ToString();
    }
}
