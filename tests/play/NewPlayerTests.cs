using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window as a new player who has completed all tutorials.</summary>
public sealed class NewPlayerTests
{
    [Fact]
    public void NewPlayerReachesLevelTwoAndFindsTheFarmTheNextDay()
    {
        using var farm = new PlayedFarm("new");
        var game = farm.Window;
        farm.TakePicture("farm");
        farm.SowWheat();

        game.Click(() => Farm.Pen);
        var (feed, cows) = (game.Find(() => Screens.Part<ProductionItemView>()), game.Find(() => Screens.Parts<AnimalUIItemView>()));
        farm.TakePicture("hungry-cows");
        game.Drag([feed, .. cows]);
        game.WaitUntil(() => Farm.Pen.Recipes!.CountActive == 3);
        farm.TakePicture("cows-eat");
        farm.ClosePanel();

        farm.RestartLater(15);
        farm.TakePicture("grown");
        game.Click(() => Farm.Fields.First());
        game.Find(() => Screens.Part<ProductionItemView>());
        farm.TakePicture("ripe");
        game.Drag(game.Find(() => Farm.Fields));
        farm.TakePicture("harvest");
        game.WaitUntil(() => Farm.Fields.All(field => field.Recipes!.IsEmpty) && Screens.IsIdle);

        game.Click(() => Farm.Pen);
        game.Drag(game.Find(() => Screens.Parts<AnimalUIItemView>()));
        farm.TakePicture("milk");
        game.WaitUntil(() => Inventory.InstanceReadonly.Count(GlobalConfigs.Instance.items.milk) == 3);
        farm.ClosePanel();

        farm.SowWheat();
        farm.Deliver();

        // The player needs a little more experience for the next level, and gets it sooner by speeding up a field with diamonds.
        game.Click(() => Farm.Fields.First());
        game.Find(() => Farm.SpeedupButton);
        farm.TakePicture("growing");
        game.Click(() => Farm.SpeedupButton);
        game.WaitUntil(() => Farm.Fields.First().Recipes!.Finished);
        // A tooltip then offers to speed up the next field. It covers the first field, so the player closes it.
        game.Control("key", "Escape");
        game.WaitUntil(() => Farm.SpeedupButton == null);
        game.Click(() => Farm.Fields.First());
        game.Find(() => Screens.Part<ProductionItemView>());
        game.Click(() => Farm.Fields.First());
        game.WaitUntil(() => Farm.Fields.First().Recipes!.IsEmpty);
        // On a slow computer, the other fields are ripe by now. Their panel then stays open and must be closed.
        if (game.Is(() => Farm.Fields.Any(field => field.Recipes!.Finished)))
            game.Click(() => Screens.CloseButton);
        farm.CollectLevelReward();

        game.Click(() => MainScreen.Instance!.SettingsButton);
        game.Find(() => Screens.Part<Switch>());
        farm.TakePicture("settings");
        farm.ClosePanel();

        farm.RestartLater(5);
        farm.TakePicture("next-day");
        Assert.Equal("2", game.Ask(() => Inventory.InstanceReadonly.level));
        Assert.Equal("5", game.Ask(() => Farm.Fields.Count(field => field.Recipes!.Finished)));
        Assert.Contains("The game is already running.", game.StartSecond());
    }
}
