namespace Corvane.Modules;

/// <summary>The player's active perks. Other modules call this one before they use a value that a perk may improve.</summary>
public sealed class Perks : Module<Perks>
{
    public PerkCollection active { get; internal set; } = new();

    /// <summary>Returns a value after applying the player's perk of a type. Without such a perk, or without a player, the value stays the same.</summary>
    public static int ApplyPerk(PerkType type, int value) =>
        InstanceReadonly?.GetState(type) is { data: { } perk } state ? perk.Apply(value, state.level) : value;

    /// <summary>Returns the award for an order, in which the player's perk increases the coins.</summary>
    public static IEnumerable<ItemStack> ApplyMoneyPerk(ItemStack[] award) =>
        InstanceReadonly.GetState(PerkType.OrderMoney) == null
            ? award
            : award.Select(stack => stack.IsCurrency(CurrencyType.Money)
                ? stack.WithAmount(ApplyPerk(PerkType.OrderMoney, stack.amount))
                : stack);

    /// <summary>Returns the production time of a recipe, changed by the player's perk for fields if the recipe is a crop.</summary>
    /// <remarks>Factories and pens aren't supported: they calculate the time again at each use, so a new perk would also change finished products.</remarks>
    public static Duration ApplyProductionPerk(RecipeData recipe, Duration duration) =>
        recipe.ItemSource == ItemSource.Field
            ? Duration.Max(Duration.Seconds(ApplyPerk(PerkType.FieldDuration, duration.value)), Duration.Zero)
            : duration;

    public PerkState? GetState(PerkType type) => type == PerkType.None ? null : active[type];

    public PerkState? GetState(PerkData perk) => GetState(perk.type) is { } state && perk.Equals(state.data) ? state : null;

    /// <summary>Activates a perk. If it is already active, raises its level by one.</summary>
    public void AddPerk(PerkData perk, ItemId source)
    {
        var state = GetState(perk.type) ?? new PerkState { data = perk, source = source };
        if (!perk.Equals(state.data))
            RequestBase.Fail($"Can't add {perk}. Other perk {state.data} is active");

        Change(perk.type, removed: false, () =>
        {
            state.level++;
            active[perk.type] = state;
        });
    }

    /// <summary>Lowers the level of a perk by one. The perk ends when it has no level left.</summary>
    public void RemovePerk(PerkData perk)
    {
        if (GetState(perk) is not { } state)
            return;

        Change(perk.type, removed: true, () =>
        {
            state.level--;
            if (state.level >= 1)
                active[perk.type] = state; // Also records the change.
            else
                active.Remove(perk.type);
        });
    }

    /// <summary>Ends all perks that the given record, such as a season, has given to the player.</summary>
    public void RemovePerks(ItemId source)
    {
        foreach (var (type, state) in active.ToArray())
            if (state.source == source)
                Change(type, removed: true, () => active.Remove(type));
    }

    public override void Deserialize(SerializeMode mode) => active ??= new();

    public override void NotifyChanges()
    {
        active.ChangeElements();
        base.NotifyChanges();
    }

    /// <summary>Changes a perk, with an event before and after it.</summary>
    /// <remarks>
    /// Observers of the first event finish what still depends on the old level, such as the growth of energy up to its old limit. Those of the second one
    /// calculate new values.
    /// </remarks>
    /// <param name="type">The type of the perk.</param>
    /// <param name="removed">Whether the perk loses levels.</param>
    /// <param name="change">Makes the change.</param>
    static void Change(PerkType type, bool removed, Action change)
    {
        DispatchServerEvent(new PerkWillChangeEvent(type, removed));
        change();
        DispatchServerEvent(new PerkChangedEvent(type, removed));
    }
}
