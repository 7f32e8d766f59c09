using Corvane.Streets;

namespace Corvane.Town;

/// <summary>The paving around a building, which changes with it. It shows what was asked for last, as soon as that is loaded.</summary>
sealed class SlotArea(Component slot)
{
    readonly InterruptibleProcess _areaLoadProcess = new();
    string? _areaDataRef = "";
    CitySlotAreaData? _areaData;
    SceneObject? _areaContainer;

    /// <summary>The state that is shown, or none, and the one that was asked for.</summary>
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
                // It is made of the same and lies at their height.
                if (slot is CitySlotBehaviour { Scene: var scene } && GameScenePlayerCity.Get(scene) is { } town)
                    await GameSceneStreets.GetAsync(town, scene);
            }
            catch when (!token.interrupted)
            {
                // The next request shall try again.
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
        // Where all that stands on the lot is mirrored, its ground isn't.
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
