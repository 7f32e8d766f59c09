using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window: opens a chest, enlarges the barn and a house, and changes the player's name, avatar and language.</summary>
public sealed class UpgradeTests
{
    [Fact]
    public void PlayerUpgradesBarnAndHouseAndChangesNameAndLanguage()
    {
        using var farm = new PlayedFarm("upgrades");
        var game = farm.Window;
        farm.RestartLater(0, "upgrades.json");
        farm.TakePicture("chest");
        farm.Tap(640, 360);
        game.WaitUntil(() => Screens.Part<ChestAwardCard>() != null);
        farm.TakePicture("opened");
        farm.Tap(640, 360);
        game.WaitUntil(() => Screens.IsIdle);

        game.Click(() => MainScreen.Instance!.Object.GetBelow<StorageCount>());
        game.Click(() => Screens.Top is InventoryScreen barn ? barn.UpgradeButton : null);
        game.Find(() => Screens.Top is NeedResourcesPopup ? Screens.MainButton : null);
        farm.TakePicture("larger-barn");
        game.Click(() => Screens.MainButton);
        game.WaitUntil(() => Inventory.InstanceReadonly.storageLimit == 125 && Screens.Top is InventoryScreen);
        farm.ClosePanel();

        // The house is built first, and then upgraded.
        for (int level = 1; level <= 2; level++)
        {
            game.Run(() => Farm.LookAt(Town.FirstHouse));
            game.Click(() => Town.FirstHouse);
            game.Find(() => Screens.Top is CityBuildingScreen ? Screens.MainButton : null);
            farm.TakePicture($"house{level}");
            game.Click(() => Screens.MainButton);
            game.WaitUntil(() => Town.FirstHouse.upgradeInProgress && Screens.IsIdle);
            game.Click(() => Town.FirstHouse);
            game.Click(() => Farm.SpeedupButton);
            game.WaitUntil(() => Town.FirstHouse.CanFinishBuild);
            game.Click(() => Town.FirstHouse);
            game.WaitUntil(() => !Town.FirstHouse.upgradeInProgress && !Town.FirstHouse.UpgradeFinishInProgress && Screens.IsIdle);
        }
        farm.TakePicture("extension");
        Assert.Equal("2", game.Ask(() => Town.FirstHouse.clientLevel));

        game.Click(() => MainScreen.Instance!.Part<AvatarView>());
        game.Click(() => Screens.Top is ProfileScreen card ? card.NameField : null);
        // The text field accepts letters only from the next frame on.
        game.WaitForFrame();
        game.Control("key", "ctrl+a", "type", "--delay", "60", "Ada");
        game.Click(() => Screens.Parts<ProfileScreen.AvatarView>().Last(view => view.data.isAvailable));
        farm.TakePicture("card");
        game.Click(() => Screens.Top is ProfileScreen card ? card.ConfirmButton : null);
        game.WaitUntil(() => Status.InstanceReadonly.nickname == "Ada" && Screens.IsIdle);

        game.Click(() => MainScreen.Instance!.SettingsButton);
        game.Click(() => Screens.Top is SettingsScreen settings ? settings.LanguageButton : null);
        game.Click(() => Screens.Parts<SettingsLangItemView>().LastOrDefault());
        farm.TakePicture("language");
        game.Click(() => Screens.Top is SettingsLangScreen languages ? languages.ApplyButton : null);
        game.WaitUntil(() => Screens.Top is SettingsScreen);
        farm.TakePicture("russian");

        farm.RestartLater(1);
        farm.TakePicture("next-day");
        Assert.Equal("Ada Rus 2 125", game.Ask(() =>
            $"{Status.InstanceReadonly.nickname} {Locale.current!.isoCode} {Town.FirstHouse.clientLevel} {Inventory.InstanceReadonly.storageLimit}"));
    }
}
