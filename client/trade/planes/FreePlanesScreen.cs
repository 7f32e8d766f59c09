using Corvane.Story;

namespace Corvane.Gui.Trade;

/// <summary>Tells the player that all planes are flying, and how to get one soon. The button points an arrow at the right place of the pier.</summary>
/// <remarks>Opens only while no plane has landed. Otherwise, <see cref="UnloadPlanesScreen"/> opens.</remarks>
public sealed class FreePlanesScreen : Advice, IScreenSetup
{
    static readonly Lkey Header = "All planes are out";
    static readonly Lkey SpeedupKey = "Every plane is in the air. I can call one home at once!";
    static readonly Lkey BuyMoreOrSpeedUp = "Every plane is in the air. There is room at the pier for one more!";

    /// <summary>The ways to get a plane, from the quickest: unload one that has landed, buy another one, or pay diamonds to end a flight.</summary>
    public enum State { NotBusy = 0, CanBuy = 1, CanSpeedup = 2 }

    public Task Setup()
    {
        var words = FindPlace()?.State == State.CanBuy ? BuyMoreOrSpeedUp : SpeedupKey;
        SetAdvice(Header, words, GlobalKeys.Show, ShowTip);
        return Task.CompletedTask;
    }

    static void ShowTip() => TutorialSystem.Start(NoMorePlanesTutorial).Forget();

    /// <summary>Shows the arrow until the next click. Searches the place again, because a plane may have landed while the screen was open.</summary>
    static async Task NoMorePlanesTutorial()
    {
        if (FindPlace()?.Place is { } place)
            await TutorialSteps.AnyTap(allow: true).AddArrow(place.ActionButton ?? (SceneObject)place, Pivot.center, animate: false);
    }

    /// <summary>Returns the quickest way to get a plane, and its place at the pier. Null if the screen of the pier isn't loaded.</summary>
    static (State State, HydroplanePierView Place)? FindPlace()
    {
        HydroplanePierView[] places = [.. ScreenController.Instance.GetScreenNow<HydroplanScreen>()?.Planes ?? []];
        if (Array.Find(places, place => place.data.plane is { IsFinishFly: true }) is { } landed)
            return (State.NotBusy, landed);
        bool canBuy = Hydroplanes.InstanceReadonly.GetNextPlaneRequirement() == null;
        if (canBuy && Array.Find(places, place => place.data.planeState == HydroplanePierView.PlaneState.Sale) is { } forSale)
            return (State.CanBuy, forSale);
        var flying = places.Where(place => place.data.plane is { IsFlying: true }).MinBy(place => place.data.plane!.finishTime.value);
        return flying == null ? null : (State.CanSpeedup, flying);
    }
}
