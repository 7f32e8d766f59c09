/*
 * Drives the bureau with simulated clicks and checks what changes in the wallet, on the screens
 * and in the town. Each test calls BuildBureau before it reads the sign or opens the screen.
 * Wallet and FakeInventory are compared separately, because the counter lags behind the real
 * balance while rewards fly.
 */
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the architecture bureau, where players pay with compasses for chests that contain decorations.</summary>
public sealed class BureauTests : BureauGameTests
{
    /// <summary>A screen position near the corner, where there is no button.</summary>
    static readonly Vector2 Corner = new(30);

    [Fact]
    public void ChestIsOpenedOnceAndItsDecorationIsBuilt()
    {
        BuildBureau();
        var card = OpenBureau().ChestCards.First();
        // Read before the clicks, because the checks below compare differences.
        int silver = Wallet.Count(Data.silverCompass), money = Wallet.money;
        App.Click(App.Center(card.BuyChestButton.Rect));
        // Must not buy a second chest: with 10 compasses and a cost of 3, the check expects 7, not
        // 4.
        App.Click(App.Center(card.BuyChestButton.Rect));
        WaitFor<ArchitectureBureauAwardScreen>();
        Assert.Equal(silver - card.Chest.cost.amount, Wallet.Count(Data.silverCompass));
        // The counter includes the coins from the chest only after they have arrived.
        Assert.Equal((money + card.Chest.fixedRewards[0].amount, money), (Wallet.money, FakeInventory.Money));

        // Opens the chest, skips the rest of the animation, and continues.
        for (int i = 0; i < 3; i++)
        {
            App.Click(Corner);
            App.Advance(.1f);
        }
        // Waits for the counter as well as the screen, since coins can still be on their way.
        App.Until(() => Top is MainScreen && FakeInventory.Money == Wallet.money);
        // A decoration counts only if it has a level above 0 and a view in the world.
        Assert.Contains(
            WorldController.Instance!.Home!.PlayerCity.Object.AllBelow<SurpriseDecorBehaviour>().ToArray(),
            decoration => decoration.ClientLevel > 0 && decoration.View != null);
    }

    [Fact]
    public void BureauSignShowsTheRarestChest()
    {
        BuildBureau();
        Assert.Equal("woodenCase", GetSign());
        App.Await(new ChangeInventory { stacks = [ItemStack.SpecialItem(Data.goldCompass, 3)] }.WaitForServerApprove());
        Assert.Equal("brassCase", GetSign());

        // Looks the tooltip up anew on each call. Without one, the result is null and the
        // comparison fails.
        static string? GetSign() => Bureau.ui.GetEntityTooltip<ArchitectureBureauTooltip>()?.Object.GetBelow<Pin>()!.Icon;
    }

    [Fact]
    public void MissingGoldenCompassesLeadToTheirSources()
    {
        BuildBureau();
        App.Click(OpenBureau().GetChestForGoldCompass()!.BuyChestButton.Rect);
        var question = WaitFor<NotEnoughResourcesPopup>();
        // Skips buttons that are inactive or can't be clicked; First throws if none is left.
        App.Click(question.Object.AllBelow<BlockButton>().ToArray().First(button => button.IsRunning && button.Interactable).Rect);
        App.Until(() => Top is ArchitectureBureauScreen && TutorialSystem.active);
        App.Advance(1);
        Assert.Equal(2, TutorialBehaviour.Instance.Object.AllBelow<TutorialArrow>().ToArray().Length);
        // Clicks beside all buttons, which must be enough to end the tutorial.
        App.Click(Corner);
        App.Advance(1);
        Assert.False(TutorialSystem.active);
    }

    [Fact]
    public void CompassCounterShowsTheDescriptionWhenClicked()
    {
        BuildBureau();
        var screen = OpenBureau();
        App.Click(screen.Object.GetBelow<ResourceCount>()!.Rect);
        App.Frames(2);
        Assert.Equal($"{Data.silverCompass.description}", screen.Object.GetBelow<MessageTooltip>()!.Object.GetBelow<Label>()!.Text);
    }
}
