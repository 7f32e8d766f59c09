namespace Corvane;

/// <summary>Actions of the player that can start a promotion.</summary>
[Flags]
public enum PromoTriggers : short
{
    OnMoneyBankClosed = 1,
    OnCashBankClosed = 2,
    OnMoneySpended = 4,
    OnCashSpended = 8,
    OnLevelUp = 16,
    OnDistrictOpen = 32,
    OnNotEnoughtMoneyClosed = 64,
    OnBuildingPopUpClosed = 128,
    OnDoghouseBuildStarted = 256,
    OnSeasonPassStageUnlocked = 512,
    OnSeasonPassGoldenPassPurchased = 1024,
    OnNotEnoughtCashClosed = 2048,
    OnSessionStart = 4096,
    OnExpeditionEnergyLack = 8192,
    OnSeasonPassStarted = 16384,
}

public static class PromoTriggersExtend
{
    static readonly PromoTriggers[] Values = Enum.GetValues<PromoTriggers>();

    /// <summary>The most important triggers, in groups. If several occur at once, <see cref="GetPriority"/> prefers those of the first group.</summary>
    static readonly PromoTriggers[] Priorities =
    [
        PromoTriggers.OnLevelUp | PromoTriggers.OnDistrictOpen,
        PromoTriggers.OnMoneySpended | PromoTriggers.OnCashSpended,
    ];

    public static PromoTriggers[] GetValues() => Values;

    public static string[] GetTriggersName(this PromoTriggers triggers) =>
        [.. Values.Where(value => (value & triggers) != 0).Select(value => value.ToString())];

    /// <summary>Returns the most important of several triggers, for analytics. Returns 0 if there is none.</summary>
    public static PromoTriggers GetPriority(this PromoTriggers triggers)
    {
        var group = Array.Find(Priorities, mask => (mask & triggers) != 0);
        if (group != 0)
            triggers &= group;
        return Array.Find(Values, value => (value & triggers) != 0);
    }
}
