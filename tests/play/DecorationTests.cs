using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window: buys, moves and stores a decoration, sells items, changes a skin and buys coins.</summary>
public sealed class DecorationTests : IDisposable
{
    /// <summary>The number of items in the barn of a new player: 9 portions of feed and 6 of wheat.</summary>
    const int ItemsAtStart = 15;

    /// <summary>The number of coins in the smallest package that the bank sells.</summary>
    const int CoinsInPackage = 2000;

    readonly PlayedFarm _farm = new("decorations");

    PlayedWindow Game => _farm.Window;

    [Fact]
    public void PlayerDecoratesTheFarmSellsItemsAndBuysCoins()
    {
        // The player is at level 12 and has a skin for the barn.
        _farm.RestartLater(minutes: 0, "decorations.json");
        BuyDecoration();
        MoveAndStoreDecoration();
        SellItemsFromBarn();
        ChangeSkin();
        BuyCoins();
    }

    public void Dispose() => _farm.Dispose();

    void BuyDecoration()
    {
        Game.Click(() => MainScreen.Instance!.ShopButton);
        Game.Click(() => Screens.Parts<ShopTab>().LastOrDefault());
        _farm.TakePicture("shop");
        Game.Click(() => Screens.Part<ShopEntityItemView>());
        Game.Find(() => MainScreen.Instance!.EditTool.ApplyButton);
        _farm.TakePicture("bought");
        Game.Click(() => MainScreen.Instance!.EditTool.ApplyButton);
        Game.WaitUntil(() => Farm.Decoration != null && Screens.IsIdle);
    }

    void MoveAndStoreDecoration()
    {
        var (x, y) = Game.Find(() => Farm.Decoration);
        _farm.MoveObject(from: (x, y), to: (x + 60, y + 30));
        _farm.TakePicture("moved");
        Game.Click(() => MainScreen.Instance!.EditTool.InventoryButton);
        Game.WaitUntil(() => Farm.Decoration == null && Screens.IsIdle);
        _farm.TakePicture("stored");
    }

    /// <summary>Sells some items of one type. The barn stays open.</summary>
    void SellItemsFromBarn()
    {
        Game.Click(() => MainScreen.Instance!.Object.GetBelow<StorageCount>());
        Game.Click(() => Screens.Part<InventoryItemView>());
        Game.Find(() => Screens.Part<InventoryItemTooltip>());
        _farm.TakePicture("barn");
        int money = CountMoney();
        Game.Click(() => ((InventoryScreen)Screens.Top!).Tooltip.SellButton);
        Game.WaitUntil(() => Inventory.InstanceReadonly.storage < ItemsAtStart);
        Assert.InRange(CountMoney(), money + 1, int.MaxValue);
    }

    void ChangeSkin()
    {
        Game.Click(() => Screens.Part<SkinButton>());
        // A tutorial explains how to change a building's skin, and where to find the skins later.
        Game.WaitUntil(() => TutorialSystem.active);
        _farm.TakePicture("wardrobe");
        _farm.FollowTutorialsUntil(() => !TutorialSystem.active);
        if (!Game.Is(() => Screens.IsIdle))
            _farm.ClosePanel();
        _farm.TakePicture("painted");
    }

    void BuyCoins()
    {
        int money = CountMoney();
        Game.Click(() => MainScreen.Instance!.Part<MoneyCount>());
        _farm.TakePicture("bank");
        _farm.Buy(() => Screens.Part<BankPackage>()?.BuyButton);
        Game.WaitUntil(() => Screens.IsIdle);
        _farm.RestartLater(minutes: 1);
        Assert.InRange(CountMoney(), money + CoinsInPackage, int.MaxValue);
    }

    int CountMoney() => Game.AskNumber(() => Inventory.InstanceReadonly.money);
}
