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
        game.WaitUntil(() => Farm.Part<ChestAwardCard>() != null);
        farm.TakePicture("opened");
        farm.Tap(640, 360);
        game.WaitUntil(() => Farm.IsIdle);

        game.Click(() => MainScreen.Instance!.Object.GetBelow<StorageCount>());
        game.Click(() => Farm.Top is InventoryScreen barn ? barn.UpgradeButton : null);
        game.Find(() => Farm.Top is NeedResourcesPopup ? Farm.MainButton : null);
        farm.TakePicture("larger-barn");
        game.Click(() => Farm.MainButton);
        game.WaitUntil(() => Inventory.InstanceReadonly.storageLimit == 125 && Farm.Top is InventoryScreen);
        farm.ClosePanel();

        // The house is built first, and then upgraded.
        for (int level = 1; level <= 2; level++)
        {
            game.Ask(() => Farm.LookAt(Farm.FirstHouse));
            game.Click(() => Farm.FirstHouse);
            game.Find(() => Farm.Top is CityBuildingScreen ? Farm.MainButton : null);
            farm.TakePicture($"house{level}");
            game.Click(() => Farm.MainButton);
            game.WaitUntil(() => Farm.FirstHouse.upgradeInProgress && Farm.IsIdle);
            game.Click(() => Farm.FirstHouse);
            game.Click(() => Farm.SpeedupButton);
            game.WaitUntil(() => Farm.FirstHouse.CanFinishBuild);
            game.Click(() => Farm.FirstHouse);
            game.WaitUntil(() => !Farm.FirstHouse.upgradeInProgress && !Farm.FirstHouse.UpgradeFinishInProgress && Farm.IsIdle);
        }
        farm.TakePicture("extension");
        Assert.Equal("2", game.Ask(() => Farm.FirstHouse.clientLevel));

        game.Click(() => MainScreen.Instance!.Part<AvatarView>());
        game.Click(() => Farm.Top is ProfileScreen card ? card.NameField : null);
        // The text field accepts letters only from the next frame on.
        game.WaitForFrame();
        game.Do("key", "ctrl+a", "type", "--delay", "60", "Ada");
        game.Click(() => Farm.Parts<ProfileScreen.AvatarView>().Last(view => view.data.isAvailable));
        farm.TakePicture("card");
        game.Click(() => Farm.Top is ProfileScreen card ? card.ConfirmButton : null);
        game.WaitUntil(() => Status.InstanceReadonly.nickname == "Ada" && Farm.IsIdle);

        game.Click(() => MainScreen.Instance!.SettingsButton);
        game.Click(() => Farm.Top is SettingsScreen settings ? settings.LanguageButton : null);
        game.Click(() => Farm.Parts<SettingsLangItemView>().LastOrDefault());
        farm.TakePicture("language");
        game.Click(() => Farm.Top is SettingsLangScreen languages ? languages.ApplyButton : null);
        game.WaitUntil(() => Farm.Top is SettingsScreen);
        farm.TakePicture("russian");

        farm.RestartLater(1);
        farm.TakePicture("next-day");
        Assert.Equal("Ada Rus 2 125", game.Ask(() =>
            $"{Status.InstanceReadonly.nickname} {Locale.current!.isoCode} {Farm.FirstHouse.clientLevel} {Inventory.InstanceReadonly.storageLimit}"));
    }
}
