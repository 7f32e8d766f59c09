using Corvane.Gui.World;

namespace Corvane.Town;

// What tells that something waits there.
public partial class CityBuildingBehaviour
{
    /// <summary>Keeps a sign over it for as long as that is wanted.</summary>
    /// <param name="sign">The one before, if there was any.</param>
    /// <returns>The one that is there now.</returns>
    protected T? ShowSign<T>(bool isWanted, T? sign) where T : EntityTooltipBase, new()
    {
        if (!isWanted)
        {
            sign.Alive()?.Close();
            return null;
        }
        if (sign.Alive() is { Shown: true })
            return sign;
        sign = AddTooltip(new T());
        sign.Show(this).Forget();
        return sign;
    }
}
