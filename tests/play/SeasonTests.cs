using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window: takes an award of the season, buys the golden pass and takes a golden award.</summary>
public sealed class SeasonTests
{
    [Fact]
    public void PlayerTakesSeasonAwardsAndBuysTheGoldenPass()
    {
        using var farm = new PlayedFarm("season");
        var game = farm.Window;
        farm.RestartLater(4, "port.json");
        game.Click(() => Screens.Part<SeasonPassButton>());
        game.WaitUntil(() => Screens.Top is SeasonPassScreen);
        farm.TakePicture("road");
        Take();
        farm.TakePicture("gift");
        game.Click(() => Screens.MainButton);

        game.Click(() => Screens.Part<SeasonPassTicketView>()?.BuyButton);
        game.WaitUntil(() => Screens.Top is SeasonPassOfferScreen);
        farm.TakePicture("golden-side");
        game.Click(() => Screens.MainButton);
        game.Click(() => Screens.PayButton);
        game.WaitUntil(() => Screens.Top is SuccessBuyScreen);
        farm.TakePicture("bought");
        farm.Tap(640, 100);
        game.WaitUntil(() => Screens.Top is SeasonPassScreen && !DropSystem.Active);
        farm.TakePicture("opened");
        Take();
        Assert.Equal("1 1", game.Ask(() =>
            $"{SeasonPass.InstanceReadonly.progress!.receivedAwardIndexes.Count} {SeasonPass.InstanceReadonly.progress.receivedGoldAwardIndexes.Count}"));

        void Take()
        {
            game.Click(() => Screens.Parts<BlockButton>().FirstOrDefault(button => button.Tone == Tone.Leaf));
            game.WaitUntil(() => Screens.Top is SeasonPassAwardScreen);
        }
    }
}
