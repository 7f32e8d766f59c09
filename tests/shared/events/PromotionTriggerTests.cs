namespace Corvane.Tests;

/// <summary>Checks the actions of the player that can start an offer, such as spending coins.</summary>
public class PromotionTriggerTests
{
    [Theory]
    [InlineData(PromoTriggers.OnLevelUp | PromoTriggers.OnMoneySpended, PromoTriggers.OnLevelUp)]
    [InlineData(PromoTriggers.OnCashSpended | PromoTriggers.OnCashBankClosed, PromoTriggers.OnCashSpended)]
    [InlineData(PromoTriggers.OnDistrictOpen | PromoTriggers.OnCashBankClosed, PromoTriggers.OnDistrictOpen)]
    [InlineData(PromoTriggers.OnSessionStart, PromoTriggers.OnSessionStart)]
    public void AnalyticsNameTheMostImportantTrigger(PromoTriggers triggers, PromoTriggers named) => Assert.Equal(named, triggers.GetPriority());

    /// <summary>The offer starts when the player has spent at least 100 coins.</summary>
    /// <param name="happened">What the player has done.</param>
    /// <param name="amount">The amount that the player has spent, or null if it isn't known.</param>
    /// <param name="starts">Whether that starts the offer.</param>
    [Theory]
    [InlineData(PromoTriggers.OnMoneySpended | PromoTriggers.OnLevelUp, null, true)]
    [InlineData(PromoTriggers.OnMoneySpended, 100, true)]
    [InlineData(PromoTriggers.OnMoneySpended, 99, false)]
    [InlineData(PromoTriggers.OnCashSpended, 100, false)]
    public void TriggerCanRequireAnAmount(PromoTriggers happened, int? amount, bool starts)
    {
        var settings = new TriggersPromoDataSetting
        {
            triggers = [new() { trigger = PromoTriggers.OnMoneySpended, extra = [new() { compareType = CompareType.GreaterOrEqual, targetValue = 100 }] }],
        };
        Assert.Equal(starts, settings.TryCheck(happened, amount, out var found));
        Assert.Equal(starts ? PromoTriggers.OnMoneySpended : null, found);
    }
}
