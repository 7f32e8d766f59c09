namespace Source.Bot;

/// <summary>
/// What all requests of a run know: above all, which goods are needed and how urgently. Whoever fails for lack of
/// something leaves a note, and whoever makes things prefers what is noted. So the bot plans without a plan.
/// </summary>
public sealed class CorvaneRequestSharedContext(Random random)
{
    /// <summary>What the current attempt has asked for. It counts only if the attempt fails.</summary>
    readonly List<(ItemStack stack, int priority)> _currentBuffer = [];

    readonly Dictionary<ItemId, (int amount, int priority)> _required = [];

    public Random random { get; } = random;

    /// <summary>The player's wallet as it is now.</summary>
    public Inventory inventory => Inventory.InstanceReadonly;

    /// <summary>Notes the need in any case.</summary>
    public bool Enough(ItemStack stack, int priority)
    {
        _currentBuffer.Add((stack, priority));
        return inventory.Enough(stack);
    }

    /// <summary>Notes only what is missing, but all of it.</summary>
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

    public void ApplyBuffer()
    {
        foreach (var (stack, priority) in _currentBuffer)
            Require(stack, priority);
        _currentBuffer.Clear();
    }

    /// <summary>So much is on its way already.</summary>
    public void MarkItemsAsPending(ItemStack stack, int priority) => _currentBuffer.Add((stack.WithAmount(-stack.amount), priority));

    /// <inheritdoc cref="MarkItemsAsPending(ItemStack, int)"/>
    public void MarkItemsAsPending(IEnumerable<ItemStack> stacks, int priority)
    {
        foreach (var stack in stacks)
            MarkItemsAsPending(stack, priority);
    }

    /// <summary>So much will come of what begins now: others needn't make it, too.</summary>
    public void MarkItemsAsStarted(IEnumerable<ItemStack> stacks, int priority)
    {
        foreach (var stack in stacks)
        {
            MarkItemsAsPending(stack, priority);
            Require(stack.WithAmount(-stack.amount), priority);
        }
    }

    /// <summary>Below zero when there is more than enough.</summary>
    public int GetNeedCount(ItemId id) => id == ItemId.None ? 0 : _required.GetValueOrDefault(id).amount - inventory.Count(id);

    /// <summary>Somebody needs more of it than there is.</summary>
    public bool IsUseful(ItemId id, out int priority)
    {
        priority = 0;
        if (id == ItemId.None || !_required.TryGetValue(id, out var need))
            return false;
        priority = need.priority;
        return inventory.Count(id) < need.amount;
    }

    /// <summary>The first of them that is useful decides, also if it lies in a crate.</summary>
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

    /// <summary>What gives the most urgent goods; none, with a priority of -1, when none gives useful ones.</summary>
    public (T? value, int priority) CalculateMaxUseful<T>(IEnumerable<(IEnumerable<ItemStack> stacks, T value)> pairs)
    {
        (T? value, int priority) best = (default, -1);
        foreach (var (stacks, value) in pairs)
            if (IsUseful(stacks, out int priority) && priority > best.priority)
                best = (value, priority);
        return best;
    }

    /// <summary>Needs last for a session.</summary>
    public void NewSession() => _required.Clear();

    /// <remarks>Currencies have no item, and nobody makes them.</remarks>
    void Require(ItemStack stack, int priority)
    {
        if (stack.itemId == ItemId.None)
            return;
        var need = _required.GetValueOrDefault(stack.itemId);
        _required[stack.itemId] = (need.amount + stack.amount, Math.Max(need.priority, priority));
    }
}
