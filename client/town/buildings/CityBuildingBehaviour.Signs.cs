using Corvane.Gui.World;

namespace Corvane.Town;

// Signs that show that the player can do or collect something at the building.
public partial class CityBuildingBehaviour
{
    EntityTooltipBase? _sign;

    /// <summary>Whether signs are hidden while another tooltip is above the building.</summary>
    protected virtual bool TooltipsHideSigns => true;

    /// <summary>Shows or removes the building's signs, with <see cref="ShowSign"/>. Called when tooltips are updated or a tutorial starts or ends.</summary>
    protected virtual void UpdateSigns() { }

    /// <summary>Shows a sign, or closes it if it isn't wanted or another tooltip is in its place.</summary>
    /// <returns>The visible sign, or null. The caller passes it to the next call.</returns>
    protected T? ShowSign<T>(bool isWanted, T? sign) where T : EntityTooltipBase, new()
    {
        if (!isWanted || activeTooltip != null && TooltipsHideSigns)
        {
            sign.Alive()?.Close();
            return null;
        }
        if (sign.Alive() is { Shown: true })
            return sign;
        _sign = sign = AddTooltip(new T());
        sign.Show(this).Forget();
        return sign;
    }

    /// <summary>Closes the sign before the tooltip appears. <see cref="UpdateSigns"/> shows it again when the tooltip has closed.</summary>
    protected override void SetActiveTooltip(EntityTooltipBase tooltip)
    {
        if (TooltipsHideSigns)
            _sign.Alive()?.Close();
        base.SetActiveTooltip(tooltip);
    }
}
