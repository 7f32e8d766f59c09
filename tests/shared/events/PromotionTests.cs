using Corvane.Modules;

namespace Corvane.Tests;

public class PromotionTests
{
    static readonly PromoData Sale = TestOffers.Sale;

    [Fact]
    public async Task OfferEndsAfterItsDurationAndCanStartAgainLater()
    {
        var player = await GamePlayer.Create();
        Assert.Equal($"Promo {Sale} in wrong state NotStarted", (await player.Refused(new Promotions.ShowPromo { data = Sale })).Message);
        await Start(player, Sale);
        var started = player.Ask(() => Timestamp.Now);
        Assert.Equal(PromoState.Active, GetState(player, Sale));
        Assert.Equal($"Promo {Sale} in wrong state Active", (await player.Refused(new Promotions.StartPromo { data = Sale })).Message);
        Assert.Equal($"Can't complete promo {Sale}", (await player.Refused(new Promotions.CompletePromo { data = Sale })).Message);
        await player.Play(new Promotions.ShowPromo { data = Sale });

        player.Wait(Duration.Hours(1));
        await player.Play(new Promotions.CompletePromo { data = Sale });

        var result = player.Server<Promotions>().completed[Sale]!;
        Assert.Equal((PromoCompleteMode.Timeout, started, started + Duration.Hours(1)), (result.completeMode, result.startTime, result.completed));
        Assert.Equal((PromoState.NotStarted, PromoState.Completed), (GetState(player, Sale), GetState(player, Sale, checkRestartable: false)));
        Assert.StartsWith(
            $"Promo {Sale} dont pass requirement WaitAfterOfferTimeout",
            (await player.Refused(new Promotions.StartPromo { data = Sale })).Message);

        player.Wait(Duration.Days(1) - Duration.Seconds(1));
        await player.Refused(new Promotions.StartPromo { data = Sale });
        player.Wait(Duration.Seconds(1));
        await Start(player, Sale);
        Assert.True(player.Server<Promotions>().completed.ContainsKey(Sale)); // The result of the last run stays until the next one ends.
    }

    [Fact]
    public async Task StoredPromotionProgressKeepsItsTypeAndState()
    {
        var player = await GamePlayer.Create();
        foreach (var promo in new PromoData[] { Sale, TestOffers.Materials, TestEvents.Week })
            await Start(player, promo);

        var again = await GamePlayer.Create(player.Stored);

        Assert.Equal(["CurrencyOfferPromoProgress", "DailyOfferMaterialsPromoProgress", "CoreEventPromoProgress"],
            again.Server<Promotions>().progress.Values.Select(running => running.GetType().Name));
        Assert.Equal(StoredProfile.Read(player.Stored)[nameof(Promotions)], StoredProfile.Read(again.Stored)[nameof(Promotions)]);
    }

    /// <summary>The player returns after a year. Meanwhile, one offer has expired and the other one has been disabled.</summary>
    [Fact]
    public async Task ExpiredAndDisabledPromotionsEndWhenThePlayerReturns()
    {
        var player = await GamePlayer.Create();
        await Start(player, Sale);
        await Start(player, TestOffers.Withdrawn);
        player.Wait(Duration.Days(365));
        byte[] stored = player.Stored;

        TestOffers.Withdrawn.enabled.settingsEnabled = false;
        try
        {
            var promotions = (await GamePlayer.Create(stored)).Server<Promotions>();
            Assert.Equal((PromoCompleteMode.Timeout, PromoCompleteMode.Canceled),
                (promotions.completed[Sale]!.completeMode, promotions.completed[TestOffers.Withdrawn]!.completeMode));
        }
        finally
        {
            TestOffers.Withdrawn.enabled.settingsEnabled = true;
        }
    }

    [Fact]
    public void PromotionCanRequireTheStateOfOtherPromotions()
    {
        using var player = new TestPlayer();
        var promotions = player.Module<Promotions>();
        Assert.True(Is(PromoState.NotStarted));
        Assert.True(new PromoStateRequirement { promos = [Sale], state = PromoState.Active, modeIsEqual = false }.Check);

        promotions.progress[Sale] = PromoProgress.Create(Sale);
        Assert.True(Is(PromoState.Active));

        promotions.CompleteProgressWith(promotions.progress[Sale]!, PromoCompleteMode.Aborted);
        Assert.True(Is(PromoState.NotStarted)); // A promotion that may start again counts as not started.
        Assert.False(new PromoStateRequirement { promos = [Sale], state = PromoState.NotStarted, checkCanStart = true, modeIsEqual = false }.Check);
        Assert.Equal([true, true, false], new PromoCompleteMode[] { 0, PromoCompleteMode.Aborted | PromoCompleteMode.Timeout, PromoCompleteMode.Completed }
            .Select(mode => new PromoStateRequirement { promos = [Sale], state = PromoState.Completed, checkRestartable = false, mode = mode }.Check));

        static bool Is(PromoState state) => new PromoStateRequirement { promos = [Sale], state = state }.Check;
    }

    [Theory]
    [InlineData(PromoTriggers.OnLevelUp | PromoTriggers.OnMoneySpended, "OnLevelUp")]
    [InlineData(PromoTriggers.OnCashSpended | PromoTriggers.OnCashBankClosed, "OnCashSpended")]
    [InlineData(PromoTriggers.OnDistrictOpen | PromoTriggers.OnCashBankClosed, "OnDistrictOpen")]
    [InlineData(PromoTriggers.OnSessionStart, "OnSessionStart")]
    public void AnalyticsNameTheMostImportantTrigger(PromoTriggers triggers, string name) => Assert.Equal(name, triggers.GetPriority().ToString());

    [Theory]
    [InlineData(PromoTriggers.OnMoneySpended | PromoTriggers.OnLevelUp, null, true)]
    [InlineData(PromoTriggers.OnMoneySpended, 100, true)]
    [InlineData(PromoTriggers.OnMoneySpended, 99, false)]
    [InlineData(PromoTriggers.OnCashSpended, 100, false)]
    public void TriggerCanRequireAnAmount(PromoTriggers happened, int? amount, bool fits)
    {
        var settings = new TriggersPromoDataSetting
        {
            triggers = [new() { trigger = PromoTriggers.OnMoneySpended, extra = [new() { compareType = CompareType.GreaterOrEqual, targetValue = 100 }] }],
        };
        Assert.Equal(fits, settings.TryCheck(happened, amount, out var found));
        Assert.Equal(fits ? PromoTriggers.OnMoneySpended : null, found);
    }

    /// <summary>Creates a player with 100 diamonds in the first hour of an event in which players win games.</summary>
    internal static async Task<GamePlayer> Join(TLEEventData data)
    {
        var player = await GamePlayer.Create();
        player.MoveTo(player.Ask(() => data.NearestSchedule).startTime + Duration.Hours(1));
        await player.Play(new TestRequests.SetLevel { level = data.level });
        await player.Give(ItemStack.Cash(100));
        await Start(player, data);
        return player;
    }

    internal static Task Start(GamePlayer player, PromoData data) =>
        player.RunOnServer(new Promotions.StartPromo { data = data, triggerId = PromoTriggers.OnSessionStart });

    static PromoState GetState(GamePlayer player, PromoData data, bool checkRestartable = true) =>
        player.Ask(() => Promotions.InstanceReadonly.GetState(data, checkRestartable));
}
