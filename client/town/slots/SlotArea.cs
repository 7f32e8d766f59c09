using Corvane.Streets;

namespace Corvane.Town;

/// <summary>Loads and shows the paving around a building, which can change with the building's level or skin.</summary>
sealed class SlotArea(Component slot)
{
    readonly InterruptibleProcess _areaLoadProcess = new();

    /// <summary>The name of the data that was requested last. Empty for no paving. Null if loading has failed, so that the next call tries again.</summary>
    string? _areaDataRef = "";

    /// <summary>The paving for each state of the building. Null until it has loaded.</summary>
    CitySlotAreaData? _areaData;

    /// <summary>The index of the state that was requested last.</summary>
    int _wantedState;

    /// <summary>The visible paving and the index of its state, or null.</summary>
    (SceneObject Container, int State)? _shown;

    /// <summary>The paved areas that are visible now.</summary>
    public AreaBuilder[] Areas { get; private set; } = [];

    /// <summary>Shows a state of the paving, or the last one if there are fewer. Loads the data first. An empty reference removes the paving.</summary>
    /// <remarks>While the data is loading, further calls only change the state that appears in the end.</remarks>
    public async Task CreateAreaState(AssetReferenceScriptableObject reference, int state)
    {
        _wantedState = state;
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
        _shown?.Container.Scale = slot.Object.Scale;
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
        if (_areaData is not { states.Length: > 0 } data)
            return;
        int state = Math.Clamp(_wantedState, 0, data.states.Length - 1);
        if (_shown?.State == state)
            return;
        Clear();
        var container = slot.Object.AddChild(new SceneObject($"Area (state {state})"));
        _shown = (container, state);
        Areas = Array.ConvertAll(data.states[state].areas, area => AreaBuilder.Create(area, container));
        foreach (var area in Areas)
        {
            area.ExpandBounds = false;
            CitySlotAreaData.FixAreaTransform(area);
        }
    }

    void Clear()
    {
        _shown?.Container.Destroy();
        _shown = null;
        Areas = [];
    }
}
