using Corvane.Gui.Events;
using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window: takes an award of the season, buys the golden pass and takes a golden award.</summary>
public sealed class SeasonTests : IDisposable
{
    readonly PlayedFarm _farm = new("season");

    PlayedWindow Game => _farm.Window;

    [Fact]
    public void PlayerTakesSeasonAwardsAndBuysTheGoldenPass()
    {
        // The player is at level 14, so that the season is open.
        _farm.RestartLater(minutes: 4, "port.json");
        Game.Click(() => Screens.Part<SeasonPassButton>());
        Game.WaitUntil(() => Screens.Top is SeasonPassScreen);
        _farm.TakePicture("road");
        TakeAward();
        _farm.TakePicture("gift");
        Game.Click(() => Screens.MainButton);

        BuyGoldenPass();
        TakeAward();
        Assert.Equal(1, Game.AskNumber(() => SeasonPass.InstanceReadonly.progress!.receivedAwardIndexes.Count));
        Assert.Equal(1, Game.AskNumber(() => SeasonPass.InstanceReadonly.progress!.receivedGoldAwardIndexes.Count));
    }

    public void Dispose() => _farm.Dispose();

    /// <summary>Takes the only award that the player can take at the moment.</summary>
    void TakeAward()
    {
        Game.Click(() => Screens.Parts<SeasonPassAwardView>().FirstOrDefault(award => award.CanTakeAward)?.TakeButton);
        Game.WaitUntil(() => Screens.Top is SeasonPassAwardScreen);
    }

    void BuyGoldenPass()
    {
        Game.Click(() => Screens.Part<SeasonPassTicketView>()?.BuyButton);
        Game.WaitUntil(() => Screens.Top is SeasonPassOfferScreen);
        _farm.TakePicture("golden-side");
        _farm.Buy(() => Screens.MainButton);
        Game.WaitUntil(() => Screens.Top is SeasonPassScreen && !DropSystem.Active);
        _farm.TakePicture("opened");
    }
}
