using Corvane.Farm;

namespace Corvane.Gui.Farm;

/// <summary>The panel for fields. It offers seeds for empty fields, a sickle for ripe ones, and compost for growing ones.</summary>
public sealed class FarmScreen : WorldToolScreen<FarmEntityBehaviour>
{
    static readonly Lkey Fields = "Fields";

    /// <summary>The state for which the panel has chosen its tools: that of the selected field at that time.</summary>
    State _toolState;

    /// <summary>Replaces the compost with the sickle as soon as the crop on the selected field is ripe.</summary>
    Timer? _speedupTimer;

    /// <summary>The states of a field, each with its own tools: empty (seeds), ripe (the sickle) and growing (compost).</summary>
    public enum State { Start = 0, Collect = 1, Speedup = 2 }

    /// <summary>False, so that the panel stays in memory. Players open it all the time.</summary>
    public override bool Releasable => false;
    public override ScreenType screenType => ScreenType.Field;
    protected override LString Header => Fields;

    // Tool            Selected field       A press on a field        The player can drag the tool
    // seeds, sickle   not done yet         uses the tool             usually first to the selected field, then to others
    // seeds, sickle   sown or harvested    uses the tool             to any field
    // compost         growing              shows the time left       to any field
    protected override bool WorksOnPress => !OffersCompost;
    protected override bool CanBeginAnywhere => OffersCompost ? ProductionEntityBehaviour.CanSpeedup(Entity.Recipes) : IsSownOrHarvested;

    bool OffersCompost => _toolState == State.Speedup;

    /// <summary>Whether the player has used seeds or the sickle on the selected field. The panel then keeps them, so that other fields can follow.</summary>
    bool IsSownOrHarvested => !OffersCompost && _toolState != FieldState;

    State FieldState => Entity.Recipes switch
    {
        { CanStart: true } => State.Start,
        { Finished: true } => State.Collect,
        _ => State.Speedup,
    };

    public override void ChangeEntity(FarmEntityBehaviour field)
    {
        base.ChangeEntity(field);
        field.OnTapSound();
    }

    /// <summary>Adapts the panel to the current state of the selected field.</summary>
    public void UpdateState()
    {
        SelectEntity();
        OnRefresh();
    }

    protected override bool CanSelect(FarmEntityBehaviour field) => field.CanShowScreen;

    /// <summary>Chooses the tools for the selected field, and shows how long its crop still grows. While a tool is in use, the tools stay the same.</summary>
    protected override void SelectEntity()
    {
        if (DragActive)
            return;
        _toolState = FieldState;
        if (OffersCompost)
            Entity.ShowTooltip();
        else
            Entity.CloseTooltips();
        Timer.SetTimeout(ref _speedupTimer, OnSpeedupTimer, OffersCompost ? Entity.Recipes!.FinishTime : null);
    }

    protected override void DeselectEntity()
    {
        base.DeselectEntity();
        if (!Entity.IsDestroyed)
            Entity.CloseTooltips();
    }

    /// <summary>Shows the tools for the selected field, unless the player has just used them there and can go on with other fields.</summary>
    protected override void OnRefresh()
    {
        if (Entity.Recipes is { } host && !IsSownOrHarvested)
            SetTools(GetTools(host.data));
    }

    protected override IFarmProductionTool? GetDefaultTool(IReadOnlyList<IFarmProductionTool> tools) =>
        tools.FirstOrDefault(tool => tool.Data is { } crop && crop.fileId == GameScenePlayerMap.Get()!.LastSown) ?? base.GetDefaultTool(tools);

    /// <summary>Remembers the crop, even if the player doesn't sow it. It is the default one when the panel next offers seeds.</summary>
    protected override void OnChosen(IFarmProductionTool tool)
    {
        if (tool.Data is { } crop)
            GameScenePlayerMap.Get()!.LastSown = crop.fileId;
    }

    /// <summary>After the use of compost, the panel stays open and adapts to the field, which may already be ripe.</summary>
    protected override void ContinueOrClose(bool isDone)
    {
        if (OffersCompost)
            UpdateState();
        else
            base.ContinueOrClose(isDone);
    }

    IFarmProductionTool[] GetTools(FarmRecipesData data) => _toolState switch
    {
        State.Start => [.. GetListed(data).Select(recipe => new PushItemProductionTool(recipe))],
        State.Collect => [new CollectItemProductionTool(data.collectTool!)],
        _ => [new SpeedupProductionTool(data.speedupCost, data.speedupDuration)],
    };

    void OnSpeedupTimer()
    {
        // If the player has left the panel, it adapts to the field when it is active again.
        if (!active)
            return;
        // The player may still be holding the compost.
        EndDrag();
        UpdateState();
    }
}
