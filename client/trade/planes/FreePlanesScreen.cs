using Corvane.Story;

namespace Corvane.Gui.Trade;

/// <summary>Tells the player that all planes are flying, and how to get one soon. The button points an arrow at the right place of the pier.</summary>
/// <remarks>If a plane has already landed, <see cref="UnloadPlanesScreen"/> opens instead.</remarks>
public sealed class FreePlanesScreen : Advice, IScreenSetup
{
    static readonly Lkey Header = "All planes are out";
    static readonly Lkey SpeedupKey = "Every plane is in the air. I can call one home at once!";
    static readonly Lkey BuyMoreOrSpeedUp = "Every plane is in the air. There is room at the pier for one more!";

    /// <summary>The quickest way to get a plane.</summary>
    public enum State
    {
        /// <summary>Unload a plane that has landed since this screen was opened.</summary>
        NotBusy = 0,

        /// <summary>Buy another plane.</summary>
        CanBuy = 1,

        /// <summary>Pay diamonds to end a flight.</summary>
        CanSpeedup = 2,
    }

    public Task Setup()
    {
        var (state, _) = FindTarget();
        SetAdvice(Header, state == State.CanBuy ? BuyMoreOrSpeedUp : SpeedupKey, GlobalKeys.Show, ShowTip);
        return Task.CompletedTask;
    }

    /// <summary>Returns the quickest way to get a plane, and its place at the pier. The place is null only if the screen of the pier isn't loaded.</summary>
    static (State State, HydroplanePierView? Place) FindTarget()
    {
        HydroplanePierView[] places = [.. ScreenController.Instance.GetScreenNow<HydroplanScreen>()?.Planes ?? []];
        var landed = places.FirstOrDefault(place => place.data.plane is { IsFinishFly: true });
        if (landed != null)
            return (State.NotBusy, landed);
        // The player must have the level and the population for the next plane.
        var forSale = places.FirstOrDefault(place => place.data.cost is { } cost && cost.GetRequirement().Satisfied());
        if (forSale != null && Hydroplanes.InstanceReadonly.CanBuy)
            return (State.CanBuy, forSale);
        var flying = places.Where(place => place.data.plane is { IsFlying: true });
        return (State.CanSpeedup, flying.MinBy(place => place.data.plane!.finishTime.value));
    }

    static void ShowTip() => TutorialSystem.Start(NoMorePlanesTutorial).Forget();

    /// <summary>Shows the arrow until the next click.</summary>
    static async Task NoMorePlanesTutorial()
    {
        if (FindTarget().Place is { } place)
            await TutorialSteps.AnyTap(allow: true).AddArrow(place.ActionButton ?? (SceneObject)place, Pivot.center, animate: false);
    }
}
