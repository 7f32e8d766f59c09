using Corvane.Streets;

namespace Corvane.Town;

/// <summary>Loads and shows the paving around a building, which can change with the building's level or skin.</summary>
sealed class SlotArea(Component slot)
{
    readonly InterruptibleProcess _areaLoadProcess = new();
    string? _areaDataRef = "";
    CitySlotAreaData? _areaData;
    SceneObject? _areaContainer;

    /// <summary>The index of the visible state, or -1, and the index of the state that was requested last.</summary>
    int _areaStateIndex = -1, _wantedIndex;

    public AreaBuilder[] Areas { get; private set; } = [];

    public async Task CreateAreaState(AssetReferenceScriptableObject reference, int state)
    {
        _wantedIndex = state;
        if (reference.guid != _areaDataRef)
        {
            (_areaDataRef, _areaData) = (reference.guid, null);
            var token = _areaLoadProcess.New();
            if (_areaDataRef == "")
            {
                Clear();
                return;
            }
            CitySlotAreaData? loaded;
            try
            {
                loaded = await reference.Load<CitySlotAreaData>();
                // Waits for the streets, because the paving uses their materials and their height.
                if (slot is CitySlotBehaviour { Scene: var scene } && GameScenePlayerCity.Get(scene) is { } town)
                    await GameSceneStreets.GetAsync(town, scene);
            }
            catch when (!token.interrupted)
            {
                // Without this, the next call would assume that the data is loaded.
                _areaDataRef = null;
                throw;
            }
            if (token.interrupted)
                return;
            _areaData = loaded;
            Clear();
        }
        if (slot.IsDestroyed)
            return;
        Show();
        // If the lot is mirrored, this mirrors the paving a second time, so that it looks as usual.
        _areaContainer?.Scale = slot.Object.Scale;
    }

    void Show()
    {
        int state = Math.Clamp(_wantedIndex, 0, Math.Max((_areaData?.states.Length ?? 0) - 1, 0));
        if (state == _areaStateIndex || _areaData?.states.At(state) is not { } areas)
            return;
        Clear();
        _areaStateIndex = state;
        _areaContainer = slot.Object.AddChild(new SceneObject($"Area (state {state})"));
        Areas = Array.ConvertAll(areas.areas, data => AreaBuilder.Create(data, _areaContainer));
        foreach (var area in Areas)
        {
            area.ExpandBounds = false;
            CitySlotAreaData.FixAreaTransform(area);
        }
    }

    void Clear()
    {
        (_areaStateIndex, Areas) = (-1, []);
        _areaContainer?.Destroy();
        _areaContainer = null;
    }
}
