using Corvane.Gui.World;

namespace Corvane.Town;

// Signs that show that the player can do or collect something at the building. Only special buildings have them.
public partial class CityBuildingBehaviour
{
    /// <summary>Whether signs are hidden while another tooltip is above the building.</summary>
    protected virtual bool TooltipsHideSigns => true;

    /// <summary>Calls <see cref="ShowSign"/> for each kind of sign that the building can have.</summary>
    /// <remarks>Called when the player's items or the town change, when another tooltip appears or closes, and when a tutorial starts or ends.</remarks>
    protected virtual void UpdateSigns() { }

    /// <summary>Shows a sign, or closes it if it isn't wanted or another tooltip is in its place.</summary>
    /// <param name="sign">The field in which the derived class keeps the sign. Afterwards, it is null if the sign isn't shown.</param>
    protected void ShowSign<T>(ref T? sign, bool isWanted) where T : EntityTooltipBase, new()
    {
        bool isReplaced = activeTooltip != null && TooltipsHideSigns;
        if (!isWanted || isReplaced)
            Utils.Take(ref sign).Alive()?.Close();
        else if (sign.Alive() is not { Shown: true })
        {
            sign = AddTooltip(new T());
            sign.Show(this).Forget();
        }
    }

    /// <summary>Makes a tooltip the current one, and closes signs in its place. When it has closed, <see cref="UpdateTooltips"/> shows them again.</summary>
    protected override void SetActiveTooltip(EntityTooltipBase tooltip)
    {
        base.SetActiveTooltip(tooltip);
        UpdateSigns();
    }
}
