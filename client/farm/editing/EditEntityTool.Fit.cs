using Corvane.Spending;

namespace Corvane.Farm;

// Tells the player whether the entity fits at its position. If the farm has no room for it at all, leads the player to new land.
public sealed partial class EditEntityTool
{
    internal static readonly Lkey PlaceFarm = "There is no room here. Choose a free place on the farm.";
    static readonly Lkey FarmFull = "There is no room left on the farm.";

    readonly Label _attentionText = Lettering.Plain("", 30);
    readonly Panel _attentionBlock;

    /// <summary>The position that the player can confirm, or null if the entity doesn't fit where it is.</summary>
    /// <remarks>While the tool carries the entity to a free position, this is already the destination.</remarks>
    Vector2? _freePosition;

    /// <summary>Whether the farm has no free position for the entity. Null if the tool hasn't searched yet.</summary>
    bool? _isFarmFull;

    /// <summary>The button that leads to land which the player can open. Visible if the farm is full.</summary>
    public BlockButton LandButton => field ??=
        new BlockButton(Tone.Sky, radius: 18) { FontSize = 28, Clicked = ShowLand }.Localized(ExpansionBehaviour.Expansion).Sized(220, 60);

    bool CanPlace => _freePosition != null;

    /// <summary>The land to which <see cref="LandButton"/> leads, or null. Land being cleared comes first, then land whose requirements are met.</summary>
    static ExpansionBehaviour? NextLand =>
        GameScenePlayerMap.Get()?.Expansions.Where(land => land.InProgress || land is { Locked: true, CanBuyExpansion: true })
            .OrderByDescending(land => land.InProgress).ThenByDescending(land => land.Requirements?.prerequisites.GetRequirement() == null)
            .FirstOrDefault();

    /// <summary>Creates the notice above the tray. It says why the player can't confirm the position.</summary>
    Panel CreateAttentionBlock() => new()
    {
        With =
        [
            new ShapeImage { Shape = new PlateShape(Palette.White, 30) { HasShadow = true, Line = (Tone.Berry.Face, 5) }, TakesPointers = false },
            new Row { Padding = new(28, 12), Gap = 24, Align = new(.5f), FitsWidth = true, FitsHeight = true }
        ],
        Rect = { Anchor = Anchor.Top with { Pivot = new(.5f, 0) }, Position = new(0, 62) },
        Children = [_attentionText, LandButton],
    };

    /// <summary>Checks whether the entity fits at its position, and shows the result.</summary>
    /// <param name="hasNewShape">Whether the player has started to edit the entity or turned it, so that the earlier search of the farm doesn't count.</param>
    void CheckFit(bool hasNewShape = false)
    {
        if (hasNewShape)
            _isFarmFull = null;
        var position = PlayerEntity!.position;
        bool fits = EntityPlaceChecker.CheckCanPlace(PlayerEntity, position);
        // Searching the whole farm takes time, so it isn't repeated for each position.
        if (!fits)
            _isFarmFull ??= !EntityPlaceChecker.TryFindPositionNear(PlayerEntity, SearchRadius, out _);
        OfferPosition(fits ? position : null);
    }

    /// <summary>Lets the player confirm the free position. If it is null, shows the notice instead.</summary>
    void OfferPosition(Vector2? freePosition)
    {
        _freePosition = freePosition;
        PlayerEntity!.SetCanPlace(CanPlace);
        ApplyButton.Interactable = CanPlace;
        _attentionBlock.Object.Active = !CanPlace;
        bool isFull = _isFarmFull == true;
        _attentionText.Localized(isFull ? FarmFull : PlaceFarm);
        LandButton.Object.Active = isFull && NextLand != null;
    }

    void ShowLand()
    {
        StopEditing();
        ItemFinderUtils.ShowEntity(NextLand, needTap: true).Forget();
    }
}
