using Corvane.Gui;
using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Gui.World;
using Corvane.Spending;

namespace Corvane.Farm;

// What the player does to open closed land: buys it, waits until it is cleared or pays to end the waiting, and clicks it again.
public sealed partial class ExpansionBehaviour
{
    /// <summary>The name of each piece of land.</summary>
    internal static readonly Lkey Expansion = "New land";

    static readonly Lkey TooFar = "First open the land next to it";

    /// <summary>The header of the offer.</summary>
    static readonly Lkey BuyExpansion = "New land";

    /// <summary>Contains the text on the button of the offer. Its key in the content files includes the names of this class and the field.</summary>
    static class FarmExpansionKeys
    {
        internal static readonly Lkey BuyExpansion = "Expand";
    }

    public override LString GetName() => Expansion;

    public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(UnlockTimer);

    public async Task<bool> DoSpeedup()
    {
        using var busy = Lock();
        return await UserGlobal.SendRequestIfEnough(GetSpeedupCost(), new Expansions.SpeedupUnlockExpansion { id = Id }, LocationType.Farm, UnlockTimer);
    }

    protected override async Task OnTap()
    {
        var reaction = Building?.View?.PlayClickAnim() ?? _look.Alive()?.PlayClickAnim();
        reaction.Forget();
        if (!InProgress)
            await TrySell();
        else if (UnlockTimer.Passed)
            await FinishClearing();
        else
            ShowWait();
    }

    protected override void OnLongTap() => Tap();

    /// <summary>Offers the land to the player, and starts the clearing if the player agrees. If the player can't buy the land yet, says why.</summary>
    async Task TrySell()
    {
        if (!CanBuyExpansion)
        {
            SimpleBubble.Refuse(this, TooFar);
            return;
        }
        // Only open land can have no price.
        if (Requirements is not { } price)
            return;
        // The offer contains a picture of the land, in which these cells are marked.
        var marks = GameScenePlayerMap.Get(Scene)!.Object.AddChild(GroundMarks.Cells(Rect, Color.Hex(0xE4FF9A)));
        using var end = new Finally(() => marks.DestroyObject());
        bool isWanted = await Offer(price);
        if (isWanted)
            await Buy();
    }

    /// <summary>Opens the screen with the offer. If the land has a building, the screen presents that instead.</summary>
    /// <returns>Whether the player wants to buy the land.</returns>
    async Task<bool> Offer(FarmExpansionRequirements price)
    {
        var unmet = price.prerequisites.GetRequirement();
        if (Building is { } building)
            return await ScreenController.Screen<UnlockBuildingScreen>()
                .Show(new UnlockBuildingScreen.Data(building, unmet, price.cost, price.time))
                .WaitForResult<UnlockBuildingScreen, bool>();
        return await ScreenController.Screen<BuySomethingScreen>().Show(new BuySomethingData
        {
            header = BuyExpansion,
            cost = price.cost,
            requirements = unmet,
            duration = price.time,
            location = LocationType.Farm,
            buyButtonText = FarmExpansionKeys.BuyExpansion,
            place = (Object.WorldPosition, Height: 9),
        }).WaitForResult<BuySomethingScreen, bool>();
    }

    /// <summary>Starts the clearing, and shows for five seconds how long it takes. Land that needs no clearing is open at once.</summary>
    async Task Buy()
    {
        using var busy = Lock();
        SoundConfig.C.startExpansionClearingEvent.PlayOnceInDefault();
        await new Expansions.BeginUnlockExpansion { id = Id };
        if (InProgress)
            CloseLater(ShowWait()).Forget();

        static async Task CloseLater(SpeedupTooltip wait)
        {
            await 5f;
            wait.Alive()?.Close();
        }
    }

    /// <summary>Opens the land, which has been cleared.</summary>
    async Task FinishClearing()
    {
        using var busy = Lock();
        SoundConfig.C.finishExpansionClearingEvent.PlayOnceInDefault();
        await new Expansions.EndUnlockExpansion { id = Id };
    }
}
