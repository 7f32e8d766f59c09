using Corvane.Streets;

namespace Corvane.Town;

/// <summary>Loads and shows the paving around a building, which can change with the building's level or skin.</summary>
sealed class SlotArea(Component slot)
{
    readonly InterruptibleProcess _areaLoadProcess = new();

    /// <summary>The name of the data that is loaded or loading. Empty if the lot has no paving, null if loading has failed.</summary>
    string? _areaDataRef = "";

    /// <summary>The paving for each state of the building. Null until it has loaded.</summary>
    CitySlotAreaData? _areaData;

    SceneObject? _areaContainer;

    /// <summary>The index of the visible state, or -1, and the index of the state that was requested last.</summary>
    int _areaStateIndex = -1, _wantedIndex;

    public AreaBuilder[] Areas { get; private set; } = [];

    /// <summary>Shows a state of the paving. Loads its data first if it isn't the current one.</summary>
    /// <param name="reference">The data with all states of the paving. An empty reference removes the paving.</param>
    /// <param name="state">The index of the state. If there are fewer states, the last one is shown.</param>
    public async Task CreateAreaState(AssetReferenceScriptableObject reference, int state)
    {
        _wantedIndex = state;
        if (reference.guid != _areaDataRef)
        {
            bool isLoaded = await LoadData(reference);
            if (!isLoaded)
                return;
        }
        if (slot.IsDestroyed)
            return;
        Show();
        // If the lot is mirrored, this mirrors the paving a second time, so that it looks as usual.
        _areaContainer?.Scale = slot.Object.Scale;
    }

    /// <summary>Replaces the data, and removes the previous paving.</summary>
    /// <returns>False if there is nothing to show: the reference is empty, or a later call has requested other data.</returns>
    async Task<bool> LoadData(AssetReferenceScriptableObject reference)
    {
        _areaDataRef = reference.guid;
        _areaData = null;
        var token = _areaLoadProcess.New();
        if (_areaDataRef == "")
        {
            Clear();
            return false;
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
            return false;
        _areaData = loaded;
        Clear();
        return true;
    }

    /// <summary>Builds the paving for the requested state, unless it is visible already or the data is still loading.</summary>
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
        _areaStateIndex = -1;
        Areas = [];
        _areaContainer?.Destroy();
        _areaContainer = null;
    }
}
