namespace Corvane;

/// <summary>An amount, such as the player's energy, that can grow automatically by one unit per period, up to a limit.</summary>
[SharedSerializable]
public abstract class AccumulatableAmount
{
    /// <summary>The saved amount, without the units that were added automatically since <see cref="updated"/>.</summary>
    internal int count { get; set; }

    /// <summary>The time up to which <see cref="count"/> includes the automatic growth, or <see cref="Timestamp.Null"/> if the amount doesn't grow.</summary>
    internal Timestamp updated { get; set; }

    /// <summary>The game day whose purchases <see cref="dailyBought"/> counts.</summary>
    public int day { get; internal set; }

    /// <summary>The number of purchases on the game day <see cref="day"/>.</summary>
    internal int dailyBought { get; set; }

    /// <summary>The price and the automatic growth of the amount, or null if no record defines them at present.</summary>
    public abstract IStockExchangeInfo? ExchangeInfo { get; }

    /// <summary>The current amount, including the units that were added automatically.</summary>
    public int Count => count + GetAccumulated();

    /// <summary>The start of the current period, at the end of which one unit is added. Meaningless while the amount isn't growing.</summary>
    public Timestamp Updated => updated + GetAccumulationDuration() * GetAccumulated();

    public bool Accumulatable => !GetAccumulationDuration().IsZero;

    public bool IsFilled => Count >= GetLimit();

    /// <summary>The time at which the amount will reach its limit, or <see cref="Timestamp.Null"/> if it is full. Meaningless if it doesn't grow.</summary>
    public Timestamp FilledTime => IsFilled ? Timestamp.Null : Updated + GetAccumulationDuration() * (GetLimit() - Count);

    public bool NeedDaily => ExchangeInfo?.NeedDaily ?? false;

    public int DailyBought => day == GameTime.CurrentDay(Duration.Zero) ? dailyBought : 0;

    public abstract ItemStack ItemStackWithAmount(int amount);

    public Duration GetAccumulationDuration() => ExchangeInfo?.Accumulation ?? Duration.Zero;

    public int GetLimit() => ExchangeInfo?.Limit ?? int.MaxValue;

    /// <summary>Returns how many units have been added automatically since <see cref="updated"/>.</summary>
    public int GetAccumulated()
    {
        var period = GetAccumulationDuration();
        if (period.IsZero || !(updated + period).Passed)
            return 0;

        // Rewards can raise the amount above the limit, but the automatic growth stops there.
        int room = GetLimit() - count;
        return room <= 0 ? 0 : Math.Clamp(IntMath.Truncate(MathF.Floor(updated.TimePassed / period)), 0, room);
    }

    /// <summary>Starts the first period of a new amount.</summary>
    public void Init() => updated = Accumulatable ? Timestamp.Now : Timestamp.Null;

    /// <summary>Adds the units that have grown since <see cref="updated"/> to the saved amount.</summary>
    public void UpdateAccumulated()
    {
        int accumulated = GetAccumulated();
        updated += GetAccumulationDuration() * accumulated;
        count += accumulated;
    }

    /// <summary>Adds units to the amount, even beyond its limit.</summary>
    /// <param name="amount">The number of units to add.</param>
    /// <param name="info">The reason. If its <see cref="TransactionInfo.dailyBuy"/> is true, this counts as one of the day's purchases.</param>
    public virtual void Award(int amount, TransactionInfo? info)
    {
        UpdateAccumulated();
        count = WalletMath.Add(count, amount);
        if (NeedDaily && info is { dailyBuy: true })
            CountPurchase();
    }

    /// <summary>Takes units from the amount.</summary>
    /// <exception cref="NotEnoughResourcesException">The amount is too small.</exception>
    public virtual void Spend(int amount)
    {
        UpdateAccumulated();
        StartToGrowIfFull();
        // The request then fails, which also discards the changes above.
        if (count < amount)
            throw new NotEnoughResourcesException(ItemStackWithAmount(amount));
        count -= amount;
    }

    /// <summary>Sets the amount, and forgets the purchases of the day.</summary>
    public virtual void ResetTo(int amount)
    {
        count = amount;
        day = 0;
        dailyBought = 0;
        Init();
    }

    /// <summary>Adds the units that have grown so far to the saved amount. Call this method before the limit changes.</summary>
    /// <param name="falls">Whether the limit will decrease.</param>
    /// <returns>Whether the amount may have changed.</returns>
    public bool OnLimitWillChange(bool falls)
    {
        if (!Accumulatable)
            return false;

        UpdateAccumulated();
        // Only a higher limit makes room for another unit.
        if (!falls)
            StartToGrowIfFull();
        return true;
    }

    /// <summary>Depends on all saved fields, so that observers notice each change.</summary>
    /// <remarks>The numbers are arbitrary. They make it unlikely that the changes of two fields cancel each other out.</remarks>
    public override int GetHashCode() => unchecked(
        (count * 37 + 185) ^ (day * 437 + 3059) ^ (dailyBought * 737 + 11055) ^ (updated.value * 137) ^ 13);

    /// <summary>Starts a new period if the amount is at its limit, where it hasn't grown. Call this method before there is room for another unit.</summary>
    void StartToGrowIfFull()
    {
        if (Accumulatable && count >= GetLimit())
            updated = Timestamp.Now;
    }

    void CountPurchase()
    {
        int today = GameTime.CurrentDay(Duration.Zero);
        dailyBought = day == today ? dailyBought + 1 : 1;
        day = today;
    }
}
