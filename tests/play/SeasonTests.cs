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
        game.Click(() => Farm.Part<SeasonPassButton>());
        game.WaitUntil(() => Farm.Top is SeasonPassScreen);
        farm.TakePicture("road");
        Take();
        farm.TakePicture("gift");
        game.Click(() => Farm.MainButton);

        game.Click(() => Farm.Part<SeasonPassTicketView>()?.BuyButton);
        game.WaitUntil(() => Farm.Top is SeasonPassOfferScreen);
        farm.TakePicture("golden-side");
        game.Click(() => Farm.MainButton);
        game.Click(() => Farm.PayButton);
        game.WaitUntil(() => Farm.Top is SuccessBuyScreen);
        farm.TakePicture("bought");
        farm.Tap(640, 100);
        game.WaitUntil(() => Farm.Top is SeasonPassScreen && !DropSystem.Active);
        farm.TakePicture("opened");
        Take();
        Assert.Equal("1 1", game.Ask(() =>
            $"{SeasonPass.InstanceReadonly.progress!.receivedAwardIndexes.Count} {SeasonPass.InstanceReadonly.progress.receivedGoldAwardIndexes.Count}"));

        void Take()
        {
            game.Click(() => Farm.Parts<BlockButton>().FirstOrDefault(button => button.Tone == Tone.Leaf));
            game.WaitUntil(() => Farm.Top is SeasonPassAwardScreen);
        }
    }
}
