using Corvane.Streets;

namespace Corvane.Town;

/// <summary>The paving around a building, which changes with it. It shows what was asked for last, as soon as that is loaded.</summary>
sealed class SlotArea(CitySlotBehaviour slot)
{
    readonly InterruptibleProcess _loadProcess = new();
    string _reference = "";
    CitySlotAreaData? _data;
    SceneObject? _container;

    /// <summary>The state that is shown, or none, and the one that was asked for.</summary>
    int _shown = -1, _wanted;

    public async Task Create(AssetReferenceScriptableObject reference, int state)
    {
        _wanted = state;
        if (reference.guid != _reference)
        {
            (_reference, _data) = (reference.guid, null);
            var token = _loadProcess.New();
            if (_reference == "")
            {
                Clear();
                return;
            }
            CitySlotAreaData? loaded;
            try
            {
                loaded = await reference.Load<CitySlotAreaData>();
            }
            catch when (!token.interrupted)
            {
                // The next request shall try again.
                _reference = "";
                throw;
            }
            if (token.interrupted || slot.IsDestroyed)
                return;
            _data = loaded;
            Clear();
        }
        Show();
    }

    void Show()
    {
        int state = Math.Clamp(_wanted, 0, Math.Max((_data?.states.Length ?? 0) - 1, 0));
        if (state == _shown || _data?.states.At(state) is not { } areas)
            return;
        Clear();
        _shown = state;
        _container = slot.Object.AddChild(new SceneObject($"Area (state {state})"));
        foreach (var data in areas.areas)
        {
            var area = AreaBuilder.Create(data, _container);
            area.ExpandBounds = false;
            CitySlotAreaData.FixAreaTransform(area);
        }
    }

    void Clear()
    {
        _shown = -1;
        _container?.Destroy();
        _container = null;
    }
}
