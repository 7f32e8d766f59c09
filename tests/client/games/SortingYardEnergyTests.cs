using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the energy that rounds in the sorting yard cost, and what players can do who have none.</summary>
public sealed class SortingYardEnergyTests : SortingYardTests
{
    /// <summary>A ticket with which the player can pay for a round instead of energy.</summary>
    static ItemStack Pass => ItemStack.Ticket(BlastData.EnergyTicketId, 1);

    /// <summary>The player can pay for a round with a pass instead of energy. Players who have neither are offered energy, and can decline.</summary>
    [Fact]
    public void PassReplacesEnergy()
    {
        RemoveEnergy();
        GivePass();
        BeginRound();
        LeaveRound();
        // A round that the player leaves gives no rewards.
        Assert.Equal(0, CollectRewards());

        // The pass is used up, so the game now offers energy. The player declines at first, so no round begins that could end with rewards.
        OpenOffer().Close();
        Assert.Equal(0, CollectRewards());
        App.Click(OpenOffer().BuyButton.Rect);
        App.Until(() => Top is BlastEcoScreen);
    }

    [Fact]
    public void StartButtonChangesWhenFreeEnergyIsReady()
    {
        RemoveEnergy();
        GivePass();
        App.Advance(1);
        var button = Start.StartButton;
        string? passIcon = button.Icon;
        Game.GoTo(NextEnergy + Duration.Seconds(1));
        App.Advance(1);
        Assert.NotEqual(passIcon, button.Icon);
        BeginRound();
        Assert.Equal(1, Inventory.InstanceReadonly.Count(Pass));
    }

    [Fact]
    public void PurchaseOfEnergyClosesWhenFreeEnergyIsReady()
    {
        App.Await(new Status.UpdateCashConfirmSettings { cashSpendConfirm = true }.WaitForServerApprove());
        RemoveEnergy();
        App.Frames(2);
        // The player has 0 energy, and a round costs 1. Players who have enough see only the price.
        Assert.Equal("0/1", Start.StartButton.Price);
        App.Click(OpenOffer().BuyButton.Rect);
        App.Until(() => Top is ApprovePurchaseScreen);
        int cash = Inventory.InstanceReadonly.cash;

        Game.GoTo(NextEnergy + Duration.Seconds(1));
        App.Until(() => Top is BlastStartScreen { Locked: false });
        Assert.Equal(cash, Inventory.InstanceReadonly.cash);
        Assert.Equal(1, Inventory.InstanceReadonly.blastEnergy);
        Assert.Equal("1", Start.StartButton.Price);
    }

    /// <summary>The configuration can leave out the prices for energy.</summary>
    [Fact]
    public void EnergyWithoutAPriceIsntOffered()
    {
        // Each test has its own configuration, so the prices needn't be restored.
        BlastData.Instance.exchange.energyCashCost = [];
        RemoveEnergy();
        var start = Start;
        App.Click(start.StartButton.Rect);
        // Without an offer, the game closes the start screen and opens it again.
        App.Until(() => !start.opened);
        App.Until(() => Top is BlastStartScreen { Locked: false });
    }

    [Fact]
    public void SignShowsWhenTheNextEnergyArrives()
    {
        LeaveYard();
        var yard = GameScenePlayerCity.Get()!.GetSlot<GarbageTruckEntityBehaviour>()!;
        WorldController.Instance!.CameraController.SetCameraPosition(yard.Object.WorldPosition);
        App.Advance(1);
        var sign = yard.ui.GetEntityTooltip<GarbageTruckTooltip>()!;
        App.MoveTo(App.Center(sign.Object.GetBelow<Pin>()!.Rect));
        // The player has all the energy, and no passes.
        Assert.Equal(["5/5", "0"], GetDetails());
        GiveEnergy(-1);
        App.Frames();
        Assert.Equal(["4/5", "+1"], GetDetails().Take(2));

        // Returns the texts in the sign's bubble without the first one, which is the title.
        IEnumerable<string> GetDetails() => sign.Object.GetBelow<Bubble>()!.Object.AllBelow<Label>().ToArray().Skip(1).Select(label => label.Text);
    }

    /// <summary>The time at which the player gets the next energy for free.</summary>
    static Timestamp NextEnergy => GameSceneBlast.Get()!.Range!.Value.end;

    static void GivePass() => new ChangeInventory { stacks = [Pass] }.Run();

    static void RemoveEnergy() => GiveEnergy(-Inventory.InstanceReadonly.blastEnergy);

    /// <summary>Clicks the start button without energy or a pass, so that the game offers energy.</summary>
    BlastEnergyScreen OpenOffer()
    {
        App.Click(Start.StartButton.Rect);
        return WaitFor<BlastEnergyScreen>();
    }
}
