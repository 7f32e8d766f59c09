namespace Corvane.Town;

// What happens when the player clicks the lot. Derived classes override OnTapSlot.
public abstract partial class CitySlotBehaviour
{
    /// <summary>Whether a click plays <see cref="PlayTapReaction"/>. Only false for some clicks on the doghouse.</summary>
    protected virtual bool CanPlayAnimOnTap => true;

    /// <summary>The animation state to which the model returns after other animations.</summary>
    protected virtual string UsualState => "default";

    protected override async Task OnTap()
    {
        if (!District.Unlocked)
        {
            // Buildings can extend beyond the ground of a locked district. Clicks on them count as clicks on the district.
            District.Tap();
            return;
        }
        using var busy = Lock();
        if (CanPlayAnimOnTap)
            PlayTapReaction();
        if (skinReward.CanCollectAny)
            await CollectSkinReward();
        else
            await OnTapSlot();
    }

    /// <summary>Handles a click on an available lot. Further clicks are ignored until the task completes.</summary>
    protected virtual Task OnTapSlot() => Task.CompletedTask;

    /// <summary>Plays the building's reaction to a click: a short bounce, and an animation of its own if it has one, such as a door that opens.</summary>
    protected void PlayTapReaction()
    {
        if (View.Alive() is not { } view)
            return;
        view.PlayClickAnim().Forget();
        if (view.Model.GetBelow<FBXAnimationController>() is { } model && model.FindState("tap") != null)
            model.PlayForce("tap", done: () => model.Play(UsualState));
    }
}
