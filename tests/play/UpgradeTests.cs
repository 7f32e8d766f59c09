using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window: opens a chest, enlarges the barn, and builds and upgrades a house.</summary>
public sealed class UpgradeTests : IDisposable
{
    /// <summary>The number of items that fit into the barn after its first enlargement.</summary>
    const int EnlargedBarn = 125;

    readonly PlayedFarm _farm = new("upgrades");

    PlayedWindow Game => _farm.Window;

    [Fact]
    public void PlayerUpgradesBarnAndHouse()
    {
        // The player is at level 8, has a chest that opens at the start, and can pay for all upgrades.
        _farm.RestartLater(minutes: 0, "upgrades.json");
        OpenChest();
        EnlargeBarn();
        UpgradeHouse("house1");
        UpgradeHouse("house2");
        _farm.TakePicture("extension");
        AssertUpgrades();

        _farm.RestartLater(minutes: 1);
        _farm.TakePicture("restarted");
        AssertUpgrades();
    }

    public void Dispose() => _farm.Dispose();

    void OpenChest()
    {
        _farm.TakePicture("chest");
        _farm.ClickAnywhere();
        Game.WaitUntil(() => Screens.Part<ChestAwardCard>() != null);
        _farm.TakePicture("opened");
        _farm.ClickAnywhere();
        Game.WaitUntil(() => Screens.IsIdle);
    }

    void EnlargeBarn()
    {
        Game.Click(() => MainScreen.Instance!.Object.GetBelow<StorageCount>());
        Game.Click(() => Screens.Top is InventoryScreen barn ? barn.UpgradeButton : null);
        Game.Find(() => Screens.Top is NeedResourcesPopup ? Screens.MainButton : null);
        _farm.TakePicture("larger-barn");
        Game.Click(() => Screens.MainButton);
        Game.WaitUntil(() => Inventory.InstanceReadonly.storageLimit == EnlargedBarn && Screens.Top is InventoryScreen);
        _farm.ClosePanel();
    }

    /// <summary>Raises the house to its next level. The first level builds it.</summary>
    void UpgradeHouse(string picture)
    {
        Game.Run(() => Farm.LookAt(Town.FirstHouse));
        Game.Click(() => Town.FirstHouse);
        Game.Find(() => Screens.Top is CityBuildingScreen ? Screens.MainButton : null);
        _farm.TakePicture(picture);
        Game.Click(() => Screens.MainButton);
        Game.WaitUntil(() => Town.FirstHouse.upgradeInProgress && Screens.IsIdle);
        Game.Click(() => Town.FirstHouse);
        Game.Click(() => Farm.SpeedupButton);
        Game.WaitUntil(() => Town.FirstHouse.CanFinishBuild);
        Game.Click(() => Town.FirstHouse);
        Game.WaitUntil(() => !Town.FirstHouse.upgradeInProgress && !Town.FirstHouse.UpgradeFinishInProgress && Screens.IsIdle);
    }

    void AssertUpgrades()
    {
        Assert.Equal(EnlargedBarn, Game.AskNumber(() => Inventory.InstanceReadonly.storageLimit));
        Assert.Equal(2, Game.AskNumber(() => Town.FirstHouse.clientLevel));
    }
}
