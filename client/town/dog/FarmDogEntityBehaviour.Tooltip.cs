using Corvane.Gui.Town;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Town;

// The tooltip above the dog. It shows the dog's dream, its reward, or its name. While it is open, the doghouse has no sign.
public sealed partial class FarmDogEntityBehaviour
{
    /// <summary>The height of tooltips above the dog, in world units.</summary>
    const float TooltipHeight = .75f;

    /// <summary>Whether the next click may open the tooltip. False if it was open when the press began, because the press usually closes it.</summary>
    bool _showDogEntityTooltip = true;

    /// <summary>The tooltip above the dog, or null if none was shown yet.</summary>
    public FarmDogEntityTooltip? DogEntityTooltip { get => field.Alive(); private set; }
    public bool CanShowDogEntityTooltip => DogEntityTooltip is not { Shown: true };

    public override void OnTapStarted() => _showDogEntityTooltip = CanShowDogEntityTooltip;

    /// <summary>Opens the tooltip, and hides the sign of the doghouse. If the tooltip shows the dog's name, also moves the camera to the dog.</summary>
    /// <param name="showDream">True shows the dog's dream. False shows its reward, or its name and the time until the next reward.</param>
    public void ShowEntityTooltip(bool showDream)
    {
        if (DogEntityTooltip is not { } tooltip)
        {
            DogEntityTooltip = tooltip = ui.AddUI(new FarmDogEntityTooltip(), TooltipHeight);
            tooltip.OnClosed += UpdateDoghouse;
        }
        bool showsName = !showDream && Farm is { CanClaimDailyReward: false };
        if (showsName)
            // Only the name appears after a click, the others automatically. The offset, in cells, leaves space for the tooltip above the dog.
            WorldController.Instance!.CameraController.MoveCameraTo(Object.WorldPosition, offset: new(-1, -1));
        tooltip.Show(this, showDream).Forget();
        UpdateDoghouse();
    }

    /// <summary>Shows the sign of the doghouse if the dog has no tooltip, otherwise hides it. Does nothing during scenarios, which hide all signs.</summary>
    void UpdateDoghouse()
    {
        if (!Scenario.IsLetterboxActive)
            Farm?.DoghouseEntity?.UpdateTooltips();
    }
}
