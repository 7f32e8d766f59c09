using Corvane.World;
using FencePosition = Corvane.Farm.ExpansionFenceController.FencePosition;

namespace Corvane.Farm;

/// <summary>Shows fences on the sides of closed land where it borders on land that the player has bought.</summary>
sealed class ExpansionFences(ExpansionBehaviour land)
{
    /// <summary>The fences of land for which the neighbours don't matter. Land 0 is always open, but fenced off from the farmhouse on its left.</summary>
    static readonly Dictionary<ExpansionId, FencePosition[]> excludeFenceData = new() { [0] = [FencePosition.LEFT] };

    ExpansionFenceController? _fences;

    static ExpansionData[] All => GlobalConfigs.Instance.homeScene.expansions;

    /// <summary>Adapts the fences to the state of this land and its neighbours. Must be called whenever one of them may have changed.</summary>
    public void Update()
    {
        var fenced = excludeFenceData.GetValueOrDefault(land.Id) ?? FindSidesToFence();
        if (fenced.Length == 0)
        {
            _fences.DestroyObject();
            return;
        }
        // Fences never change from one look to the other, because closed land loses them when the player buys it.
        _fences = _fences.Alive() ?? land.Object.AddChild(new ExpansionFenceController(new(land.Rect.width, land.Rect.height), isOpen: !land.Locked)
        {
            Object = { Position = FieldSpace.ToWorld(-land.Rect.ToFloatRect().Size / 2) },
            UnderVignette = land.Locked
        });
        foreach (var side in Enum.GetValues<FencePosition>())
            _fences.SetFenceVisible(side, fenced.Contains(side));
    }

    FencePosition[] FindSidesToFence() =>
        land.Locked ? [.. All[(int)land.Id].neighbours.Select(id => (ExpansionId)id).Where(IsBought).Select(GetSideById)] : [];

    static bool IsBought(ExpansionId id) => Expansions.InstanceReadonly.GetState(id) != Expansions.UnlockState.Locked;

    /// <summary>Returns the side on which a neighbouring piece of land is. Neighbours are never diagonal to each other.</summary>
    FencePosition GetSideById(ExpansionId neighbour)
    {
        var other = All[(int)neighbour].rect;
        if (other.x >= land.Rect.xMax)
            return FencePosition.RIGHT;
        if (other.xMax <= land.Rect.x)
            return FencePosition.LEFT;
        // The y axis points down the screen.
        return other.y > land.Rect.y ? FencePosition.BOTTOM : FencePosition.TOP;
    }
}
