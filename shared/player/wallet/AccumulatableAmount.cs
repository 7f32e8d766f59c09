namespace Corvane;

/// <summary>An amount that grows by itself, one unit a period, up to a limit, and counts purchases a day.</summary>
[SharedSerializable]
public abstract class AccumulatableAmount
{
    /// <summary>Units held, without those that grew since <see cref="updated"/>.</summary>
    internal int count { get; set; }

    /// <summary>Start of the running period; null for an amount that does not grow.</summary>
    internal Timestamp updated { get; set; }

    /// <summary>Game day of the last purchase that was counted.</summary>
    public int day { get; internal set; }

    /// <summary>Purchases of that <see cref="day"/>.</summary>
    internal int dailyBought { get; set; }

    /// <summary>How the amount grows and what it costs; null when nothing says so now.</summary>
    public abstract IStockExchangeInfo? ExchangeInfo { get; }

    /// <summary>Units held, with those that grew.</summary>
    public int Count => count + GetAccumulated();

    /// <summary>Start of the period that runs now.</summary>
    public Timestamp Updated => updated + GetAccumulationDuration() * GetAccumulated();

    public bool Accumulatable => !GetAccumulationDuration().IsZero;

    public bool IsFilled => Count >= GetLimit();

    public bool NeedDaily => ExchangeInfo?.NeedDaily ?? false;

    public int DailyBought => day == GameTime.CurrentDay(Duration.Zero) ? dailyBought : 0;

    public abstract ItemStack ItemStackWithAmount(int amount);

    public Duration GetAccumulationDuration() => ExchangeInfo?.Accumulation ?? Duration.Zero;

    public int GetLimit() => ExchangeInfo?.Limit ?? int.MaxValue;

    /// <summary>Whole units that grew since <see cref="updated"/>.</summary>
    public int GetAccumulated()
    {
        var period = GetAccumulationDuration();
        if (period.IsZero || !(updated + period).Passed)
            return 0;

        // Awards may lift the amount above its limit, growth never does.
        int room = GetLimit() - count;
        return room <= 0 ? 0 : Math.Clamp(IntMath.Truncate(MathF.Floor(updated.TimePassed / period)), 0, room);
    }

    public void Init() => updated = Accumulatable ? Timestamp.Now : Timestamp.Null;

    /// <summary>Adds what grew and moves the start of the period along.</summary>
    public void UpdateAccumulated()
    {
        int accumulated = GetAccumulated();
        updated += GetAccumulationDuration() * accumulated;
        count += accumulated;
    }

    /// <param name="amount">Units to add.</param>
    /// <param name="info">Says whether this is a purchase that counts for the day.</param>
    public virtual void Award(int amount, TransactionInfo? info)
    {
        UpdateAccumulated();
        count = WalletMath.Add(count, amount);
        if (NeedDaily && info is { dailyBuy: true })
            CountPurchase();
    }

    public virtual void Spend(int amount)
    {
        UpdateAccumulated();
        // Time that passed at the limit doesn't count for the next unit.
        if (Accumulatable && count >= GetLimit())
            updated = Timestamp.Now;
        if (count < amount)
            throw new NotEnoughResourcesException(ItemStackWithAmount(amount));
        count -= amount;
    }

    public virtual void ResetTo(int amount)
    {
        count = amount;
        day = 0;
        dailyBought = 0;
        Init();
    }

    /// <summary>Settles what grew under the old limit.</summary>
    /// <param name="falls">The limit will fall.</param>
    /// <returns>Whether the amount changed.</returns>
    public bool OnLimitWillChange(bool falls)
    {
        if (!Accumulatable)
            return false;

        UpdateAccumulated();
        if (!falls && count >= GetLimit())
            updated = Timestamp.Now;
        return true;
    }

    /// <summary>Changes with each of the stored fields, so that screens notice any of them.</summary>
    public override int GetHashCode() => unchecked(
        (count * 37 + 185) ^ (day * 437 + 3059) ^ (dailyBought * 737 + 11055) ^ (updated.value * 137) ^ 13);

    void CountPurchase()
    {
        int today = GameTime.CurrentDay(Duration.Zero);
        dailyBought = day == today ? dailyBought + 1 : 1;
        day = today;
    }
}
