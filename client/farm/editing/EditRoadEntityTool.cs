using Corvane.Gui;

namespace Corvane.Farm;

/// <summary>Lets the player build and remove roads: choose a type of road, click the first cell, then drag the road from there.</summary>
/// <remarks>To remove roads, the player clicks each cell. This part shows the tray. The other part handles clicks and drags on the farm.</remarks>
public sealed partial class EditRoadEntityTool : EditEntityToolBase<RoadChange, EditRoadEntityTool.Data>
{
    static readonly Lkey Roads = "Roads";
    static readonly Lkey NoneStateMessage = "Choose a road.";
    static readonly Lkey StartBuildMessage = "Click where the road begins.";
    static readonly Lkey BuildingMessage = "Drag a flag to lay the road.";
    static readonly Lkey StartRemoveMessage = "Click the road you want to remove.";
    static readonly Lkey Build = "Build";

    const float TileSize = 124;

    /// <summary>The distance of the hint from the left edge of the tray, in UI units: beside all tiles, and later beside the chosen one.</summary>
    const float HintWhileChoosing = 486, HintAfterChoice = 192;

    /// <summary>The choices of the player and their icons. <see cref="RoadLevel.None"/> stands for removing roads.</summary>
    static readonly (RoadLevel Level, string Icon)[] Kinds =
        [(RoadLevel.Default, "road1"), (RoadLevel.Updated, "road3"), (RoadLevel.None, "shovel")];

    readonly Row _tiles = new() { Gap = 18 };
    readonly Label _hint = Lettering.Sentence("", 28).LeftAligned(smallest: 20);

    /// <summary>The changes that the player has made but not confirmed yet. Null while the player is choosing a type of road.</summary>
    RoadDraft? _draft;

    RoadMarks? _marks;

    public EditRoadEntityTool() : base(1130)
    {
        Title.Localized(Roads);
        CancelButton.Clicked = Cancel;
        ApplyButton.Localized(Build).Clicked = () => Apply().Forget();
        Tray.Add(_tiles.At(40, 40), _hint.Sized(280, 84));
    }

    /// <summary>An empty type, because the tool needs no data.</summary>
    public readonly record struct Data;

    /// <summary>The tiles on which the player chooses a type of road, or the removal of roads.</summary>
    public ItemTile[] KindTiles => _tiles.Object.AllBelow<ItemTile>().ToArray();

    protected override void OnStartEditing(Data data)
    {
        _marks = GameScenePlayerMap.Get()!.Object.AddChild(new RoadMarks());
        SetNewState(null);
    }

    protected override void OnStopEditing()
    {
        CancelBuild();
        _marks.DestroyObject();
    }

    /// <summary>Replaces the draft, and shows the tray for the new one. With null, the player chooses a type of road.</summary>
    void SetNewState(RoadDraft? draft)
    {
        CancelBuild();
        _draft = draft;
        ArrangeTray();
        Refresh();
    }

    /// <summary>Shows the farm's roads as they were before the player's changes. Changes that have been saved stay.</summary>
    void CancelBuild() => _draft?.Discard();

    /// <summary>Shows the tiles to choose from. Afterwards, only the chosen one stays, and the button for confirming appears.</summary>
    void ArrangeTray()
    {
        bool isChoosing = _draft == null;
        _tiles.Object.DestroyChildren();
        foreach (var (level, icon) in Kinds)
            if (isChoosing || level == _draft!.Level)
            {
                var tile = new ItemTile(icon, TileSize, TileSize) { IsChosen = !isChoosing };
                tile.Picture.Rect.Size = new(TileSize * .9f);
                tile.Clicked = isChoosing ? () => SetNewState(new(level)) : null;
                _tiles.Add(tile);
            }
        _hint.At(isChoosing ? HintWhileChoosing : HintAfterChoice, 44);
        ApplyButton.Object.Active = !isChoosing;
    }

    /// <summary>Goes back by one step: lets the player choose a type of road again, or ends the tool.</summary>
    void Cancel()
    {
        if (_draft == null)
            StopEditing();
        else
            SetNewState(null);
    }

    /// <summary>Updates the confirm button, the hint and the marks on the farm. Called after each change of the draft.</summary>
    void Refresh()
    {
        var state = _draft?.State ?? RoadChangeState.None;
        ApplyButton.Interactable = state is RoadChangeState.Building or RoadChangeState.Removing;
        _hint.Localized(state switch
        {
            RoadChangeState.None => NoneStateMessage,
            RoadChangeState.StartBuilding => StartBuildMessage,
            RoadChangeState.Building => BuildingMessage,
            _ => StartRemoveMessage,
        });
        _marks!.Show(state == RoadChangeState.Building ? _draft!.Ends : [], canGoOn: CanAdd);
    }

    async Task Apply()
    {
        // The chosen cells must not change until the request has completed. If it fails, the player can try again.
        using var busy = ScreenController.LockScreen();
        await _draft!.Save();
        SoundConfig.C.spawnEntityEvent.PlayOnceInDefault();
        StopEditing();
    }
}
