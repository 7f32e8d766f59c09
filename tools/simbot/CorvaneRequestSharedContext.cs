namespace Source.Bot;

/// <summary>Stores which items the player needs, and how urgently. All actions of a run share it.</summary>
/// <remarks>An action that fails because items are missing adds them here. Actions that produce items prefer those that are needed.</remarks>
public sealed class CorvaneRequestSharedContext(Random random)
{
    /// <summary>The items that the action being tried needs. If the attempt fails, they are added to <see cref="_required"/>.</summary>
    readonly List<(ItemStack stack, int priority)> _currentBuffer = [];

    /// <summary>The needed amount of each item, and its priority. Higher priorities are more urgent.</summary>
    readonly Dictionary<ItemId, (int amount, int priority)> _required = [];

    public Random random { get; } = random;

    /// <summary>The current inventory of the player.</summary>
    public Inventory inventory => Inventory.InstanceReadonly;

    /// <summary>Whether the player has enough of an item. If the action being tried fails, the amount is added to the needed items.</summary>
    public bool Enough(ItemStack stack, int priority)
    {
        _currentBuffer.Add((stack, priority));
        return inventory.Enough(stack);
    }

    /// <summary>Whether the player has enough of all items. If the action being tried fails, the missing items are added to the needed items.</summary>
    public bool Enough(IEnumerable<ItemStack> stacks, int priority)
    {
        bool enough = true;
        foreach (var stack in stacks)
        {
            if (inventory.Enough(stack))
                continue;
            _currentBuffer.Add((stack, priority));
            enough = false;
        }
        return enough;
    }

    public void ClearBuffer() => _currentBuffer.Clear();

    /// <summary>Marks the items of the failed action as needed, so that other actions produce them.</summary>
    public void ApplyBuffer()
    {
        foreach (var (stack, priority) in _currentBuffer)
            Require(stack, priority);
        _currentBuffer.Clear();
    }

    /// <summary>Reduces the needed amount of an item that the player will soon get. Takes effect only if the action being tried fails.</summary>
    /// <remarks>A successful action is tried again immediately, so the same items would otherwise be subtracted several times.</remarks>
    public void MarkItemsAsPending(ItemStack stack, int priority) => _currentBuffer.Add((stack.WithAmount(-stack.amount), priority));

    /// <inheritdoc cref="MarkItemsAsPending(ItemStack, int)"/>
    public void MarkItemsAsPending(IEnumerable<ItemStack> stacks, int priority)
    {
        foreach (var stack in stacks)
            MarkItemsAsPending(stack, priority);
    }

    /// <summary>Reduces the needed amounts of items that the current request produces, so that other actions don't produce them, too.</summary>
    public void MarkItemsAsStarted(IEnumerable<ItemStack> stacks, int priority)
    {
        foreach (var stack in stacks)
        {
            MarkItemsAsPending(stack, priority);
            Require(stack.WithAmount(-stack.amount), priority);
        }
    }

    /// <summary>Returns how many more of an item the player needs. The result is negative if there are more than enough.</summary>
    public int GetNeedCount(ItemId id) => id == ItemId.None ? 0 : _required.GetValueOrDefault(id).amount - inventory.Count(id);

    /// <summary>Whether the player needs more of an item than the inventory contains.</summary>
    public bool IsUseful(ItemId id, out int priority)
    {
        priority = 0;
        if (id == ItemId.None || !_required.TryGetValue(id, out var need))
            return false;
        priority = need.priority;
        return inventory.Count(id) < need.amount;
    }

    /// <summary>Whether the player needs one of the items. A crate counts if it can contain a needed item. The first match determines the priority.</summary>
    public bool IsUseful(IEnumerable<ItemStack> stacks, out int priority)
    {
        foreach (var stack in stacks)
            if (IsUseful(stack.itemId, out priority) || GameData.As<DropTable>(stack.itemId) is { } crate && IsUseful(crate.PossibleReward, out priority))
            {
                priority = Math.Max(0, priority);
                return true;
            }
        priority = 0;
        return false;
    }

    /// <summary>Returns the value, such as a recipe, whose items are needed most urgently. If none are needed, returns the default value and -1.</summary>
    public (T? value, int priority) CalculateMaxUseful<T>(IEnumerable<(IEnumerable<ItemStack> stacks, T value)> pairs)
    {
        (T? value, int priority) best = (default, -1);
        foreach (var (stacks, value) in pairs)
            if (IsUseful(stacks, out int priority) && priority > best.priority)
                best = (value, priority);
        return best;
    }

    /// <summary>Forgets all needed items, since they are valid for one session only.</summary>
    public void NewSession() => _required.Clear();

    /// <summary>Adds an amount to the needed amount of an item. Ignores currencies, because they can't be produced.</summary>
    void Require(ItemStack stack, int priority)
    {
        if (stack.itemId == ItemId.None)
            return;
        var need = _required.GetValueOrDefault(stack.itemId);
        _required[stack.itemId] = (need.amount + stack.amount, Math.Max(need.priority, priority));
    }
}
