using Corvane.World;
using FencePosition = Corvane.Farm.ExpansionFenceController.FencePosition;

namespace Corvane.Farm;

/// <summary>Shows fences on the sides of closed land where it borders on land that the player has bought.</summary>
sealed class ExpansionFences(ExpansionBehaviour land)
{
    /// <summary>Whether a side has a fence, where that doesn't depend on the neighbours. Land 0 is always fenced off from the farmhouse on its left.</summary>
    static readonly Dictionary<(ExpansionId Land, FencePosition Side), bool> excludeFenceData =
        new() { [(0, FencePosition.LEFT)] = true, [(0, FencePosition.RIGHT)] = false };

    ExpansionFenceController? _fences;

    static ExpansionData[] All => GlobalConfigs.Instance.homeScene.expansions;

    /// <summary>Adapts the fences to the state of this land and its neighbours. Must be called whenever one of them may have changed.</summary>
    public void Update()
    {
        var sides = Enum.GetValues<FencePosition>();
        if (!sides.Any(HasFence))
        {
            _fences.DestroyObject();
            return;
        }
        // The look of the fences never has to change. Land loses them when it opens, except for land 0, which is open from the start.
        if (_fences.Alive() == null)
            _fences = land.Object.AddChild(new ExpansionFenceController(new(land.Rect.width, land.Rect.height), isOpen: !land.Locked)
            {
                Object = { Position = FieldSpace.ToWorld(-land.Rect.ToFloatRect().Size / 2) },
                UnderVignette = land.Locked
            });
        foreach (var side in sides)
            _fences!.SetFenceVisible(side, HasFence(side));
    }

    bool HasFence(FencePosition side) => excludeFenceData.TryGetValue((land.Id, side), out bool isFenced)
        ? isFenced
        : land.Locked && All[(int)land.Id].neighbours.Any(neighbour => IsBought(neighbour) && GetSideById(neighbour) == side);

    static bool IsBought(int area) => Expansions.InstanceReadonly.GetState((ExpansionId)area) != Expansions.UnlockState.Locked;

    /// <summary>Returns the side on which a neighbouring piece of land is. Neighbours are never diagonal to each other.</summary>
    FencePosition GetSideById(int neighbour)
    {
        var other = All[neighbour].rect;
        if (other.x >= land.Rect.xMax)
            return FencePosition.RIGHT;
        if (other.xMax <= land.Rect.x)
            return FencePosition.LEFT;
        // The y axis points down the screen.
        return other.y > land.Rect.y ? FencePosition.BOTTOM : FencePosition.TOP;
    }
}
