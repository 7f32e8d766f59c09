using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window as a new player who has completed all tutorials.</summary>
public sealed class NewPlayerTests : IDisposable
{
    readonly PlayedFarm _farm = new("new");

    PlayedWindow Game => _farm.Window;

    [Fact]
    public void NewPlayerReachesLevelTwoAndFindsTheFarmAfterARestart()
    {
        _farm.TakePicture("farm");
        _farm.SowWheat();
        FeedCows();

        _farm.RestartLater(minutes: 15);
        _farm.TakePicture("grown");
        HarvestWheat();
        MilkCows();
        _farm.SowWheat();
        _farm.Deliver();
        // The player needs a little more experience for the next level, and gets it sooner by speeding up a field with diamonds.
        SpeedUpAndHarvestField();
        _farm.CollectLevelReward();
        LookAtSettings();

        _farm.RestartLater(minutes: 5);
        _farm.TakePicture("restarted");
        Assert.Equal(2, Game.AskNumber(() => Inventory.InstanceReadonly.level));
        Assert.Equal(5, Game.AskNumber(() => Farm.Fields.Count(field => field.Recipes!.Finished)));
        // A second game must not open the same farm at the same time.
        Assert.Contains("The game is already running.", Game.StartSecond());
    }

    public void Dispose() => _farm.Dispose();

    void FeedCows()
    {
        Game.Click(() => Farm.Pen);
        var feed = Game.Find(() => Screens.Part<ProductionItemView>());
        var cows = Game.Find(() => Screens.Parts<AnimalUIItemView>());
        _farm.TakePicture("hungry-cows");
        Game.Drag([feed, .. cows]);
        Game.WaitUntil(() => Farm.Pen.Recipes!.CountActive == 3);
        _farm.TakePicture("cows-eat");
        _farm.ClosePanel();
    }

    void HarvestWheat()
    {
        Game.Click(() => Farm.Fields.First());
        Game.Find(() => Screens.Part<ProductionItemView>());
        _farm.TakePicture("ripe");
        Game.Drag(Game.Find(() => Farm.Fields));
        _farm.TakePicture("harvest");
        Game.WaitUntil(() => Farm.Fields.All(field => field.Recipes!.IsEmpty) && Screens.IsIdle);
    }

    void MilkCows()
    {
        Game.Click(() => Farm.Pen);
        Game.Drag(Game.Find(() => Screens.Parts<AnimalUIItemView>()));
        _farm.TakePicture("milk");
        Game.WaitUntil(() => Inventory.InstanceReadonly.Count(GlobalConfigs.Instance.items.milk) == 3);
        _farm.ClosePanel();
    }

    void SpeedUpAndHarvestField()
    {
        Game.Click(() => Farm.Fields.First());
        Game.Find(() => Farm.SpeedupButton);
        _farm.TakePicture("growing");
        Game.Click(() => Farm.SpeedupButton);
        Game.WaitUntil(() => Farm.Fields.First().Recipes!.Finished);
        // A tooltip then offers to speed up the next field. It covers the first field, so the player closes it.
        Game.PressKey("Escape");
        Game.WaitUntil(() => Farm.SpeedupButton == null);

        Game.Click(() => Farm.Fields.First());
        Game.Find(() => Screens.Part<ProductionItemView>());
        Game.Click(() => Farm.Fields.First());
        Game.WaitUntil(() => Farm.Fields.First().Recipes!.IsEmpty);
        // On a slow computer, the other fields are ripe by now. Their panel then stays open and must be closed.
        if (Game.Is(() => Farm.Fields.Any(field => field.Recipes!.Finished)))
            Game.Click(() => Screens.CloseButton);
    }

    void LookAtSettings()
    {
        Game.Click(() => MainScreen.Instance!.SettingsButton);
        Game.Find(() => Screens.Part<Switch>());
        _farm.TakePicture("settings");
        _farm.ClosePanel();
    }
}
