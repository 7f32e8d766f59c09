using Corvane.Gui.World;

namespace Corvane.Town;

// What tells that something waits there.
public partial class CityBuildingBehaviour
{
    EntityTooltipBase? _sign;

    /// <summary>While another tooltip stands over it, there is no sign.</summary>
    protected virtual bool SignMakesRoom => true;

    /// <summary>Shows what waits there, or no longer, by <see cref="ShowSign"/>. Asked together with the tooltips, and when a lesson begins or ends.</summary>
    protected virtual void UpdateSigns()
    {
    }

    /// <summary>Keeps a sign over it for as long as that is wanted, and nothing else stands there.</summary>
    /// <param name="sign">The one before, if there was any.</param>
    /// <returns>The one that is there now.</returns>
    protected T? ShowSign<T>(bool isWanted, T? sign) where T : EntityTooltipBase, new()
    {
        if (!isWanted || activeTooltip != null && SignMakesRoom)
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

    /// <summary>The sign makes room. When the tooltip has closed, whoever shows signs is asked for them again.</summary>
    protected override void SetActiveTooltip(EntityTooltipBase tooltip)
    {
        if (SignMakesRoom)
            _sign.Alive()?.Close();
        base.SetActiveTooltip(tooltip);
    }
}
