using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Play;

/// <summary>Plays in a real window: buys, moves and stores a decoration, sells items, changes a skin and buys coins.</summary>
public sealed class DecorationTests
{
    [Fact]
    public void PlayerDecoratesTheFarmSellsItemsAndBuysCoins()
    {
        using var farm = new PlayedFarm("decorations");
        var game = farm.Window;
        farm.RestartLater(0, "decorations.json");

        game.Click(() => MainScreen.Instance!.ShopButton);
        game.Click(() => Screens.Parts<ShopTab>().LastOrDefault());
        farm.TakePicture("shop");
        game.Click(() => Screens.Part<ShopEntityItemView>());
        game.Find(() => MainScreen.Instance!.EditTool.ApplyButton);
        farm.TakePicture("bought");
        game.Click(() => MainScreen.Instance!.EditTool.ApplyButton);
        game.WaitUntil(() => Farm.Decoration != null && Screens.IsIdle);

        var hay = game.Find(() => Farm.Decoration);
        game.Control("mousemove", $"{hay.X}", $"{hay.Y}", "mousedown", "1");
        game.WaitUntil(() => MainScreen.Instance!.EditTool.Entity != null);
        game.Control("mousemove", $"{hay.X + 60}", $"{hay.Y + 30}", "sleep", "0.3", "mouseup", "1");
        farm.TakePicture("moved");
        game.Click(() => MainScreen.Instance!.EditTool.InventoryButton);
        game.WaitUntil(() => Farm.Decoration == null && Screens.IsIdle);
        farm.TakePicture("stored");

        game.Click(() => MainScreen.Instance!.Object.GetBelow<StorageCount>());
        game.Click(() => Screens.Part<InventoryItemView>());
        game.Find(() => Screens.Part<InventoryItemTooltip>());
        farm.TakePicture("barn");
        int money = int.Parse(game.Ask(() => Inventory.InstanceReadonly.money));
        game.Click(() => ((InventoryScreen)Screens.Top!).Tooltip.SellButton);
        game.WaitUntil(() => Inventory.InstanceReadonly.storage < 15);
        Assert.InRange(int.Parse(game.Ask(() => Inventory.InstanceReadonly.money)), money + 1, int.MaxValue);

        game.Click(() => Screens.Part<SkinButton>());
        // A tutorial explains how to change a building's skin, and where to find the skins later.
        game.WaitUntil(() => TutorialSystem.active);
        farm.TakePicture("wardrobe");
        while (game.Is(() => TutorialSystem.active))
            farm.FollowTutorial();
        if (!game.Is(() => Screens.IsIdle))
            farm.ClosePanel();
        farm.TakePicture("painted");

        game.Click(() => MainScreen.Instance!.Part<MoneyCount>());
        farm.TakePicture("bank");
        game.Click(() => Screens.Part<BankPackage>()?.BuyButton);
        game.Click(() => Screens.PayButton);
        game.WaitUntil(() => Screens.Top is SuccessBuyScreen);
        farm.TakePicture("coins");
        farm.Tap(640, 80);
        game.WaitUntil(() => Screens.IsIdle);
        farm.RestartLater(1);
        Assert.InRange(int.Parse(game.Ask(() => Inventory.InstanceReadonly.money)), money + 2001, int.MaxValue);
    }
}
