using Corvane.Story;

namespace Corvane.Gui.Trade;

/// <summary>Tells the player that all planes are flying, and how to get one that can start soon.</summary>
public sealed class FreePlanesScreen : Advice, IScreenSetup
{
    static readonly Lkey Header = "All planes are out";
    static readonly Lkey SpeedupKey = "Every plane is in the air. I can call one home at once!";
    static readonly Lkey BuyMoreOrSpeedUp = "Every plane is in the air. There is room at the pier for one more!";

    public enum State { NotBusy = 0, CanBuy = 1, CanSpeedup = 2 }

    public Task Setup()
    {
        var (state, _) = FindTarget();
        SetAdvice(Header, state == State.CanBuy ? BuyMoreOrSpeedUp : SpeedupKey, GlobalKeys.Show, ShowTip);
        return Task.CompletedTask;
    }

    /// <summary>Finds the place at the pier that gives the player a plane soonest: one to unload, otherwise one to buy, otherwise the next to return.</summary>
    static (State State, HydroplanePierView? Place) FindTarget()
    {
        HydroplanePierView[] piers = [.. ScreenController.Instance.GetScreenNow<HydroplanScreen>()?.Planes ?? []];
        if (piers.FirstOrDefault(pier => pier.data.plane is { IsFinishFly: true }) is { } landed)
            return (State.NotBusy, landed);
        if (Hydroplanes.InstanceReadonly.CanBuy && piers.FirstOrDefault(pier => pier.data.cost is { } cost && cost.GetRequirement().Satisfied()) is { } forSale)
            return (State.CanBuy, forSale);
        return (State.CanSpeedup, piers.Where(pier => pier.data.plane is { IsFlying: true }).MinBy(pier => pier.data.plane!.finishTime.value));
    }

    static void ShowTip() => TutorialSystem.Start(NoMorePlanesTutorial).Forget();

    static async Task NoMorePlanesTutorial()
    {
        if (FindTarget().Place is { } pier)
            await TutorialSteps.AnyTap(allow: true).AddArrow(pier.ActionButton ?? (SceneObject)pier, Pivot.center, animate: false);
    }
}
