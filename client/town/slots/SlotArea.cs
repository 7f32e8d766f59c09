using Corvane.Streets;

namespace Corvane.Town;

/// <summary>Loads and shows the paving around a building, which can change with the building's level or skin.</summary>
/// <param name="slot">The <see cref="CitySlotBehaviour"/>, or the <see cref="CitySlotPreview"/> that shows a lot while the town is edited.</param>
sealed class SlotArea(Component slot)
{
    readonly InterruptibleProcess _areaLoadProcess = new();

    /// <summary>The name of the requested data. Empty for no paving. Null if loading has failed, so that the next call tries again.</summary>
    string? _areaDataRef = "";

    /// <summary>The requested data. Null until it has loaded, and if no paving is requested.</summary>
    CitySlotAreaData? _areaData;

    int _wantedState;

    /// <summary>The state that is visible, and the parent of its <see cref="Areas"/>. Both are null if there is no paving.</summary>
    AreaStateData? _shownState;
    SceneObject? _areaContainer;

    /// <summary>The paved areas that are visible now.</summary>
    public AreaBuilder[] Areas { get; private set; } = [];

    /// <summary>Shows a state of the paving, or the last one if there are fewer. Loads the data first. An empty reference removes the paving.</summary>
    /// <remarks>The previous paving stays until the data has loaded. Meanwhile, further calls only change the state that appears in the end.</remarks>
    public async Task CreateAreaState(AssetReferenceScriptableObject reference, int state)
    {
        _wantedState = state;
        if (reference.guid != _areaDataRef)
            await LoadData(reference);
        bool isReady = _areaData != null || _areaDataRef == "";
        if (isReady && !slot.IsDestroyed)
            Show();
    }

    /// <summary>Loads the data, unless the reference is empty. If other data is requested in the meantime, the result is ignored.</summary>
    async Task LoadData(AssetReferenceScriptableObject reference)
    {
        _areaDataRef = reference.guid;
        _areaData = null;
        var token = _areaLoadProcess.New();
        if (_areaDataRef == "")
            return;
        try
        {
            var loaded = await reference.Load<CitySlotAreaData>();
            // Waits for the streets, because the paving uses their materials and their height.
            if (slot is CitySlotBehaviour { Scene: var scene } && GameScenePlayerCity.Get(scene) is { } town)
                await GameSceneStreets.GetAsync(town, scene);
            if (!token.interrupted)
                _areaData = loaded;
        }
        catch when (!token.interrupted)
        {
            _areaDataRef = null;
            throw;
        }
    }

    /// <summary>Replaces the paving if another state was requested.</summary>
    void Show()
    {
        var states = _areaData?.states ?? [];
        int index = Math.Clamp(_wantedState, 0, Math.Max(0, states.Length - 1));
        if (states.At(index) != _shownState)
        {
            _areaContainer?.Destroy();
            _shownState = states.At(index);
            _areaContainer = _shownState == null ? null : slot.Object.AddChild(new SceneObject($"Area (state {index})"));
            Areas = Array.ConvertAll(_shownState?.areas ?? [], area => AreaBuilder.Create(area, _areaContainer!));
            foreach (var area in Areas)
            {
                area.ExpandBounds = false;
                CitySlotAreaData.FixAreaTransform(area);
            }
        }
        // A preview can be mirrored at any time. This mirrors its paving a second time, so that the paving looks as usual.
        _areaContainer?.Scale = slot.Object.Scale;
    }
}
