/*
 * Takes a test player through the life of an offer: refused while not started, active, ended by
 * time, and free to start again after a pause. Each test creates its own player, starts promotions
 * through it, moves its time forward and then reads the outcome from the server's Promotions
 * module. Two tests also create a second player from the stored bytes of the first, to see what
 * survives or changes on loading.
 */
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks when offers and events start and end, with offers as an example.</summary>
public class PromotionTests
{
    /// <summary>An offer that runs for an hour, and then pauses for a day.</summary>
    static readonly PromoData Sale = TestOffers.Sale;

    [Fact]
    public async Task RunningOfferCannotStartAgainOrEndEarly()
    {
        var player = await GamePlayer.Create();
        // The same request succeeds at the end of the test, so the refusal comes from the state of
        // the offer and not from the request itself.
        await player.Refused(new Promotions.ShowPromo { data = Sale }, $"Promo {Sale} in wrong state NotStarted");
        await player.StartPromotion(Sale);
        Assert.Equal(PromoState.Active, GetState(player));
        await player.Refused(new Promotions.StartPromo { data = Sale }, $"Promo {Sale} in wrong state Active");
        await player.Refused(new Promotions.CompletePromo { data = Sale }, $"Can't complete promo {Sale}");
        await player.Play(new Promotions.ShowPromo { data = Sale });
    }

    [Fact]
    public async Task OfferEndsAfterItsDurationAndCanStartAgainAfterAPause()
    {
        var player = await GamePlayer.Create();
        await player.StartPromotion(Sale);
        // Must be read before the wait, because the result is later compared with this exact time
        // and with this time plus one hour.
        var started = player.Ask(() => Timestamp.Now);
        player.Wait(Duration.Hours(1));
        await player.Play(new Promotions.CompletePromo { data = Sale });

        var result = player.Server<Promotions>().completed[Sale]!;
        Assert.Equal(PromoCompleteMode.Timeout, result.completeMode);
        Assert.Equal(started, result.startTime);
        Assert.Equal(started + Duration.Hours(1), result.completed);
        Assert.Equal(PromoState.Completed, GetState(player, checkRestartable: false));
        Assert.Equal(PromoState.NotStarted, GetState(player)); // Because the offer can run again

        var restart = new Promotions.StartPromo { data = Sale };
        Assert.StartsWith($"Promo {Sale} dont pass requirement WaitAfterOfferTimeout", (await player.Refused(restart)).Message);
        await player.WaitFor(restart, Duration.Days(1));
        await player.StartPromotion(Sale);
        Assert.True(player.Server<Promotions>().completed.ContainsKey(Sale)); // The result of the last run stays until the next one ends.
    }

    [Fact]
    public async Task StoredPromotionProgressKeepsItsTypeAndState()
    {
        var player = await GamePlayer.Create();
        foreach (var promotion in (PromoData[])[Sale, TestOffers.Materials, TestEvents.Week])
            await player.StartPromotion(promotion);

        var loaded = await GamePlayer.Create(player.Stored);

        // The list also fixes the order: the progress entries come back in the order in which the
        // promotions were started, each with its own progress class.
        Assert.Equal(
            [typeof(CurrencyOfferPromoProgress), typeof(DailyOfferMaterialsPromoProgress), typeof(CoreEventPromoProgress)],
            loaded.Server<Promotions>().progress.Values.Select(running => running.GetType()));
        Assert.Equal(StoredProfile.Read(player.Stored)[nameof(Promotions)], StoredProfile.Read(loaded.Stored)[nameof(Promotions)]);
    }

    /// <summary>The player returns after a year. Meanwhile, one offer has expired and the other one has been disabled.</summary>
    [Fact]
    public async Task ExpiredAndDisabledPromotionsEndWhenThePlayerReturns()
    {
        var player = await GamePlayer.Create();
        await player.StartPromotion(Sale);
        await player.StartPromotion(TestOffers.Withdrawn);
        player.Wait(Duration.Days(365));
        // Stored before the setting changes, so the offer is still enabled when the profile is
        // saved and is first found disabled on loading.
        byte[] stored = player.Stored;

        TestOffers.Withdrawn.enabled.settingsEnabled = false;
        try
        {
            var promotions = (await GamePlayer.Create(stored)).Server<Promotions>();
            Assert.Equal(PromoCompleteMode.Timeout, promotions.completed[Sale]!.completeMode);
            Assert.Equal(PromoCompleteMode.Canceled, promotions.completed[TestOffers.Withdrawn]!.completeMode);
        }
        finally
        {
            // The offer object is static and shared with other tests, so it must be enabled again
            // even if an assertion fails.
            TestOffers.Withdrawn.enabled.settingsEnabled = true;
        }
    }

    /// <summary>
    /// With checkRestartable, a completed offer that may run again is reported as NotStarted.
    /// Without it, the same offer is reported as Completed.
    /// </summary>
    static PromoState GetState(GamePlayer player, bool checkRestartable = true) =>
        player.Ask(() => Promotions.InstanceReadonly.GetState(Sale, checkRestartable));
}
