using Corvane.Gui.World;
using Corvane.Modules;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Something that a neighbour has noticed. They stand beside it, say it when they are clicked, and go with the next click.</summary>
public abstract class Tip(TipData data) : IDisposable
{
    /// <summary>Between somebody's head and the bubble.</summary>
    const float Gap = .1f;

    internal BubbleTooltip? Tooltip { get; private set; }

    MovableEntityBehaviour? _character;

    /// <summary>The same neighbour, who usually stands before their house.</summary>
    MovableEntityBehaviour? _atHome;

    Timestamp _cooldownTime;

    public TipData Data => data;

    /// <summary>The player may still need it.</summary>
    public virtual bool IsActual => data.untilLevel < 0 || Inventory.InstanceReadonly.level < data.untilLevel;

    public abstract bool CanShow { get; }

    public virtual bool CanHide => !CanShow;

    /// <summary>Seconds after which that is asked again.</summary>
    public virtual float CanHideDelay => 1;

    /// <summary>The player has clicked whoever says it, or the words. Else they have only turned to something else.</summary>
    protected bool IsAnswered { get; private set; }

    public bool Cooldown => _cooldownTime.IsActive;

    /// <summary>Ends when whoever has said it is home again.</summary>
    public Task Left { get; private set; } = Task.CompletedTask;

    /// <summary>Of whoever says it; none while nobody does.</summary>
    public Vector3? Position => _character.Alive()?.Object.WorldPosition;

    protected virtual CharacterData CharacterData => GlobalConfigs.Instance.characters.lisa;

    /// <summary>Nothing else keeps them from home.</summary>
    protected virtual bool IsFree => true;

    /// <summary>Ends when the bubble is there.</summary>
    public abstract Task Show();

    /// <param name="complete">It never comes back.</param>
    public virtual void Hide(bool complete)
    {
        Ignore();
        Tooltip.Alive()?.Close();
        Left = GoHome(_character.Alive(), _atHome);
        (_character, _atHome, Tooltip) = (null, null, null);
    }

    public virtual void Dispose() { }

    public void SetCooldown() => _cooldownTime = Timestamp.Now + data.cooldown;

    /// <summary>A click, or closing the bubble, counts as followed.</summary>
    public void Listen()
    {
        Ignore();
        IsAnswered = false;
        _character.Alive()?.OnTapEvent += OnTap;
        Tooltip.Alive()?.OnClosed += OnClosed;
    }

    protected async Task ShowCharacter(LString text, SceneObject target, Pivot? pivot = null)
    {
        var place = target.GetPivotPosition(pivot ?? Pivot.center);
        await ShowCharacter(text, place);
    }

    protected async Task ShowCharacter(LString text, Vector3 position)
    {
        if (GameSceneMovables.Get() is not { } movables)
            return;
        _atHome = movables.GetEntity(CharacterData);
        if (_atHome is { Object.Active: true } leaving)
            await leaving.PlayFadeAnim(fadeOut: true).Ended;
        // The game may begin anew meanwhile.
        if (movables.IsDestroyed)
            return;
        var character = _character = await movables.SpawnEntity(CharacterData);
        character.Object.Name += $" [Tip {data.id}]";
        character.Object.WorldPosition = position;
        character.PlayFadeAnim(fadeOut: false);
        Tooltip = new(TipsData.Instance.rewards);
        character.ui.AddUI(Tooltip, character.Bounds.Max.Y * character.Object.Scale.Y + Gap, Tooltip.Message);
        Listen();
        await Tooltip.Show(character, text);
    }

    /// <summary>For what isn't on the farm.</summary>
    protected Task ShowAtCrossroad(LString text) => ShowCharacter(text, FieldSpace.ToWorld(TipsData.Instance.crossroadPosition));

    /// <summary>Nobody is in two places at once.</summary>
    async Task GoHome(MovableEntityBehaviour? character, MovableEntityBehaviour? atHome)
    {
        if (character != null)
        {
            await character.PlayFadeAnim(fadeOut: true).Ended;
            character.DestroyObject();
        }
        if (IsFree && atHome.Alive() is { } resident)
            await resident.PlayFadeAnim(fadeOut: false).Ended;
    }

    void Ignore()
    {
        _character.Alive()?.OnTapEvent -= OnTap;
        Tooltip.Alive()?.OnClosed -= OnClosed;
    }

    void OnClosed() => CompleteAfterPress().Forget();

    /// <summary>A press beside the words closes them, and may yet become a click on whoever has said them.</summary>
    async Task CompleteAfterPress()
    {
        var closed = Tooltip;
        while (WorldController.Touch != null)
            await 0f;
        if (Tooltip == closed && !IsAnswered)
            Complete();
    }

    void OnTap() => Answer().Forget();

    /// <summary>The first click opens the words, the next one has followed them.</summary>
    async Task Answer()
    {
        if (_character is not { } character || Tooltip is not { } tooltip)
            return;
        using (character.Lock())
            if (await tooltip.TryExpand() || character.IsDestroyed)
                return;
        IsAnswered = true;
        Complete();
    }

    void Complete()
    {
        Ignore();
        GameSceneTips.Get()?.CompleteCurrentTip().Forget();
    }
}
