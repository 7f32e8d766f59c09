using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the tutorials about the architects' bureau, which sells chests with decorations for compasses.</summary>
public sealed class BureauTutorialTests : PlayedTutorialTests
{
    public BureauTutorialTests() => RestartWithTown(level: 16, district: 2, "bureau", "bureauDesk");

    static ArchitectureBureauData Bureau => ArchitectureBureauData.Instance;
    static SurpriseDecorBehaviour BuiltDecoration => City.GetSlots<SurpriseDecorBehaviour>().Single(decor => decor.profileSlot.IsBuilt);

    /// <summary>The tutorial must neither spend the player's compasses nor lose the progress of the bureau's orders.</summary>
    [Fact]
    public void TutorialGivesTheFirstDecorationForFree()
    {
        var compasses = ItemStack.SpecialItem(Bureau.silverCompass, 6);
        new ChangeInventory { stacks = [compasses, .. ArchitectureBureau.InstanceReadonly.order!.required] }.Run();
        App.Await(new ArchitectureBureau.CompleteOrder().WaitForServerApprove());
        PlayTutorial(TutorialId.ArchitectureBureau, () => City.GetSlot<ArchitectureBureauEntityBehaviour>()!.Tap());
        var desk = Assert.IsType<BureauOrderScreen>(Top);
        App.Advance(1);
        Assert.InRange(desk.ProgressView.Object.GetBelow<Bar>()!.Value, .01f, .99f);
        Assert.Same(Bureau.tutorialDecorReward, BuiltDecoration.slotData);
        Assert.Equal(compasses.amount, Inventory.InstanceReadonly.Count(compasses));
        Assert.Equal(1, ArchitectureBureau.InstanceReadonly.completed);
    }

    /// <summary>The player already has the decoration that the tutorial would give.</summary>
    [Fact]
    public void TutorialLeadsToTheDeskIfTheFirstDecorationIsBuilt()
    {
        BuyDecoration();
        PlayTutorial(TutorialId.ArchitectureBureau);
        Assert.IsType<BureauOrderScreen>(Top);
    }

    [Fact]
    public void ChestHasItsPriceAgainAfterASkippedTutorial()
    {
        new FinishTutorials { except = TutorialId.ArchitectureBureau }.Run();
        StartDueTutorials();
        BureauItemView? chest = null;
        new TutorialPlayer(App).PlayUntil(() =>
        {
            chest = ScreenController.Instance.GetTopScreen<ArchitectureBureauScreen>()?.ChestCards.First();
            return chest is { IsFree: true };
        });
        TutorialSystem.Skip();
        App.Until(() => !TutorialSystem.active);
        Assert.False(chest!.IsFree);
    }

    [Fact]
    public void TutorialExplainsTheCompensationForADuplicate()
    {
        BuyDecoration();
        PlayTutorial(TutorialId.DuplicateSurpriseDecor, () =>
        {
            App.Await(ScreenController.Instance.Show<ArchitectureBureauScreen>());
            OpenDuplicate();
        });
    }

    /// <summary>The chest comes from an event, so the bureau isn't open behind it. The tutorial can't show the bureau and logs an error.</summary>
    [Fact]
    public void TutorialAboutDuplicatesEndsEarlyWithoutTheBureau()
    {
        BuyDecoration();
        new FinishTutorials { except = TutorialId.DuplicateSurpriseDecor }.Run();
        OpenDuplicate();
        App.ExpectErrors(() =>
        {
            new TutorialPlayer(App).PlayUntil(() => Top is not ArchitectureBureauAwardScreen);
            App.Advance(1);
        });
        Assert.False(TutorialSystem.active);
    }

    void BuyDecoration()
    {
        var chest = Bureau.chests[0];
        new ChangeInventory { stacks = [chest.cost] }.Run();
        App.Await(new PlayerCity.BuyBureauChest { chest = chest }.WaitForServerApprove());
    }

    /// <summary>Opens a chest with the decoration that the town already has. The player gets compasses instead.</summary>
    void OpenDuplicate()
    {
        var compensation = new FakeStack(ItemStack.SpecialItem(Bureau.silverCompass, 2)).Fly();
        GameSceneBureau.OpenSurpriseDecorChest(new(Bureau.chests[0], BuiltDecoration.slotData, duplicate: true, compensation), below: null).Forget();
        App.Advance(1);
        App.Click(App.Center(Top.Rect));
    }
}
