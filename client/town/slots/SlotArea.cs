using Corvane.Streets;

namespace Corvane.Town;

/// <summary>Loads and shows the paving around a building, which can change with the building's level or skin.</summary>
/// <param name="slot">The lot or its preview. The paving is added to its object.</param>
/// <param name="waitForStreets">Waits for the streets, because the paving uses their materials and their height. Null if they already exist.</param>
sealed class SlotArea(Component slot, Func<Task>? waitForStreets = null)
{
    readonly InterruptibleProcess _areaLoadProcess = new();

    /// <summary>The name of the data that was requested last. Empty for no paving.</summary>
    string _areaDataRef = "";

    /// <summary>The load of this data. If it has failed, the next request for the data loads it again.</summary>
    Task _load = Task.CompletedTask;

    /// <summary>The result of the load: the paving for each state of the building, or null for no paving.</summary>
    CitySlotAreaData? _areaData;

    int _wantedState;

    /// <summary>The state that is visible, and the parent of its <see cref="Areas"/>. Both are null if there is no paving.</summary>
    AreaStateData? _shownState;
    SceneObject? _areaContainer;

    public AreaBuilder[] Areas { get; private set; } = [];

    /// <summary>Shows a state of the paving, or the last one if there are fewer. Loads the data first. An empty reference removes the paving.</summary>
    /// <remarks>The previous paving stays until the data has loaded. Meanwhile, further calls only change the state that appears in the end.</remarks>
    public async Task CreateAreaState(AssetReferenceScriptableObject reference, int state)
    {
        _wantedState = state;
        if (reference.guid != _areaDataRef || _load.IsFaulted)
        {
            _areaDataRef = reference.guid;
            _load = LoadData(reference);
            await _load;
        }
        // If a load is still running, the call that has started it shows the paving.
        if (_load.IsCompletedSuccessfully && !slot.IsDestroyed)
            Show();
    }

    /// <summary>Loads the data. If other data is requested in the meantime, the result is ignored.</summary>
    async Task LoadData(AssetReferenceScriptableObject reference)
    {
        var token = _areaLoadProcess.New();
        var loaded = await reference.Load<CitySlotAreaData>();
        if (loaded != null && waitForStreets != null)
            await waitForStreets();
        if (!token.interrupted)
            _areaData = loaded;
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
