using Corvane.World;
using FencePosition = Corvane.Farm.ExpansionFenceController.FencePosition;

namespace Corvane.Farm;

/// <summary>Shows fences on the sides of a piece of land where closed land borders on land that the player has bought.</summary>
sealed class ExpansionFences(ExpansionBehaviour land)
{
    /// <summary>Fences that don't depend on the neighbouring land. Land 0 always has one on its left, towards the farmhouse, and never on its right.</summary>
    static readonly Dictionary<ExpansionId, (FencePosition Side, bool IsVisible)[]> excludeFenceData =
        new() { [0] = [(FencePosition.LEFT, true), (FencePosition.RIGHT, false)] };

    ExpansionFenceController? _expansionFenceController;

    static ExpansionData[] All => GlobalConfigs.Instance.homeScene.expansions;

    public void Update()
    {
        var sides = GetSides();
        if (sides.Count == 0)
        {
            _expansionFenceController.DestroyObject();
            return;
        }
        // Only closed land has fences, except for land 0, which is open from the start. So opening land never changes the look of its fences.
        if (_expansionFenceController.Alive() == null)
            _expansionFenceController = land.Object.AddChild(new ExpansionFenceController(new(land.Rect.width, land.Rect.height), isOpen: !land.Locked)
            {
                Object = { Position = FieldSpace.ToWorld(-land.Rect.ToFloatRect().Size / 2) },
                UnderVignette = land.Locked
            });
        foreach (var side in Enum.GetValues<FencePosition>())
            _expansionFenceController!.SetFenceVisible(side, sides.Contains(side));
    }

    HashSet<FencePosition> GetSides()
    {
        HashSet<FencePosition> sides = land.Locked ? [.. All[(int)land.Id].neighbours.Where(IsBought).Select(GetSideById)] : [];
        foreach (var (side, isVisible) in excludeFenceData.GetValueOrDefault(land.Id, []))
            if (isVisible)
                sides.Add(side);
            else
                sides.Remove(side);
        return sides;
    }

    static bool IsBought(int area) => Expansions.InstanceReadonly.GetState((ExpansionId)area) != Expansions.UnlockState.Locked;

    /// <summary>Returns the side on which a neighbouring piece of land is.</summary>
    FencePosition GetSideById(int neighbour)
    {
        // The y axis points down the screen.
        var other = All[neighbour].rect;
        if (other.x >= land.Rect.xMax)
            return FencePosition.RIGHT;
        if (other.xMax <= land.Rect.x)
            return FencePosition.LEFT;
        return other.y > land.Rect.y ? FencePosition.BOTTOM : FencePosition.TOP;
    }
}
