namespace Corvane.Gallery;

/// <summary>Shows every lot of the town with all its looks, its fence and its paths to the streets.</summary>
/// <remarks>The town is loaded for editing, so the game doesn't run in it.</remarks>
public sealed class LotsPage : Component, IUpdate
{
    /// <summary>The height of the snow generator above the paving. The snow lies half a unit below the generator, and so just above the paving.</summary>
    const float SnowHeight = .52f;

    const MovableMoveType Mover = MovableMoveType.Vehicle;

    readonly Scene _town;
    readonly Material _snowLook;
    SnowShadowCliffGenerator? _snow;
    int _look;
    bool _showsFences, _showsPaths;

    LotsPage(Scene town)
    {
        _town = town;
        _snowLook = Own(new Material(Shader.Model) { Name = "Snow" });
        Children =
        [
            LandPage.CreateCamera(-13.5f, -1, 36),
            LandPage.CreateButtons(
                ("Next look", ShowNextLook),
                ("Fences", () => _showsFences = !_showsFences),
                ("Snow", SwitchSnow),
                ("Paths", () => _showsPaths = !_showsPaths),
                ("Cells", () => Streets?.showCell = !Streets.showCell)),
        ];
    }

    [Template("Gallery/Land/Lots")]
    public static async Task<LotsPage> Create()
    {
        await SampleGame.StartAsync();
        return new(await App.Scenes.LoadAsync(CitySlotPreviewDrawer.Town, isPlaying: false));
    }

    /// <summary>The streets of the town, or null if the town isn't loaded.</summary>
    static CityBuilder? Streets => CityBuilder.GetBuilder(onlyEditables: true);

    static IEnumerable<CitySlotPreview> Lots => EntityPreviewDrawer.GetPreviews<CitySlotInstanceData>().Cast<CitySlotPreview>();

    void IUpdate.Update()
    {
        var streets = Streets;
        if (streets is { showCell: true })
            StreetGrid.Draw(streets);
        foreach (var lot in Lots)
        {
            lot.SetWallActive(_showsFences);
            if (_showsPaths && streets != null)
                DrawPaths(lot, streets);
        }
    }

    protected override void OnDestroy() => _town.UnloadAsync().Forget();

    /// <summary>Shows the next look of every lot: empty, then all levels and skins. Lots with fewer looks keep their last one until all start again.</summary>
    void ShowNextLook()
    {
        ChooseNextLook();
        foreach (var lot in Lots)
        {
            lot.AreaStateIndex = GetLevel(lot.source);
            lot.UpdateArea(force: false);
        }
        // The snow follows the edges of the paving, which differ between looks.
        if (_snow != null)
            LaySnow();
    }

    /// <summary>Stores the next look in the data of every lot, from which the views of the lots take it.</summary>
    void ChooseNextLook()
    {
        var slots = CityData.Instance.AllSlots.Select(slot => (Slot: slot, Looks: GetLooks(slot.SlotData!))).Where(entry => entry.Looks.Length > 0).ToArray();
        _look = (_look + 1) % slots.Max(entry => entry.Looks.Length);
        foreach (var (slot, looks) in slots)
            slot.PreviewAsset = looks[Math.Min(_look, looks.Length - 1)];
    }

    void SwitchSnow()
    {
        if (_snow == null)
            LaySnow();
        else
            RemoveSnow();
    }

    /// <summary>Draws snow along the edges of all visible paving.</summary>
    void LaySnow()
    {
        RemoveSnow();
        _snow = _town.Add(new SnowShadowCliffGenerator
        {
            snowMaterial = _snowLook,
            areas = [.. Lots.SelectMany(lot => lot.Object.AllBelow<AreaBuilder>().ToArray())],
            Object = { Name = "Snow", Position = new(0, SnowHeight, 0) },
        });
        _snow.RebuildAreas();
        _snow.Rebuild();
    }

    void RemoveSnow()
    {
        _snow?.DestroyObject();
        _snow = null;
    }

    /// <summary>Returns the level that matches the current look of a lot. Skins count as the highest level.</summary>
    static int GetLevel(CitySlotInstanceData lot)
    {
        string look = lot.PreviewAsset?.guid ?? "";
        if (lot.SlotData is not CityBuildingSlotData building || look == building.emptyView.guid)
            return 0;
        int level = Array.FindIndex(building.levels, level => level.levelView.guid == look);
        return level < 0 ? building.levels.Length : level + 1;
    }

    /// <summary>Returns the models of a lot, in the order in which the page shows them.</summary>
    static AssetReferenceGameObject[] GetLooks(CitySlotData slot)
    {
        var skins = slot.skinGroups.At(slot.OwnSkinGroup)?.skins ?? [];
        return [.. slot.GetPossibleEditorPreviews().Concat(skins.Select(skin => skin.view)).Where(look => !look.IsNull()).Distinct()];
    }

    /// <summary>Draws a line from each entrance for vehicles to the point of the street where they stop.</summary>
    static void DrawPaths(CitySlotPreview lot, CityBuilder streets)
    {
        foreach (var entrance in lot.source.entrance.DefaultIfEmpty(CitySlotInstanceData.Entrance.Default).Where(entrance => entrance.Support(Mover)))
        {
            var door = lot.Object.WorldPosition + entrance.localPosition;
            var stop = GetOrAddStop(lot, entrance, streets, door);
            App.Debug.Line(door, streets.GetPathPosition(Mover, stop), Color.Hex(0xD8344E));
        }
    }

    /// <summary>Returns the point of the street where vehicles for an entrance stop. If the lot doesn't know it yet, stores the nearest one there.</summary>
    static CurvePoint GetOrAddStop(CitySlotPreview lot, CitySlotInstanceData.Entrance entrance, CityBuilder streets, Vector3 door)
    {
        if (lot.GetCurvePoint(entrance, Mover) is { } known)
            return known;
        var nearest = streets.GetCurvePoint(Mover, door);
        lot.AddCurvePoint(entrance, Mover, nearest);
        return nearest;
    }
}
