using Corvane.Gui.World;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

/// <summary>A suggestion by a character, who appears in the world. The first click opens the text, and the next one completes the tip.</summary>
/// <remarks>
/// <see cref="GameSceneTips"/> shows one tip at a time, when <see cref="CanShow"/> is true. It hides the tip when <see cref="CanHide"/> is true, and shows it
/// again later. It drops tips that aren't <see cref="IsActual"/> any more.
/// </remarks>
public abstract class Tip(TipData data) : IDisposable
{
    /// <summary>The distance between the character's head and the speech bubble, in world units.</summary>
    const float Gap = .1f;

    MovableEntityBehaviour? _character;

    /// <summary>The entity that shows the tip's character at its usual position in the world. Hidden while the tip is visible. Null if there is none.</summary>
    MovableEntityBehaviour? _atHome;

    Timestamp _cooldownTime;

    public TipData Data => data;

    /// <summary>Whether the player may still need the tip. Otherwise, it is never shown again.</summary>
    public virtual bool IsActual => data.untilLevel < 0 || Inventory.InstanceReadonly.level < data.untilLevel;

    public abstract bool CanShow { get; }

    public virtual bool CanHide => !CanShow;

    /// <summary>How often <see cref="CanHide"/> is checked, in seconds.</summary>
    public virtual float CanHideDelay => 1;

    protected virtual CharacterData CharacterData => GlobalConfigs.Instance.characters.lisa;

    /// <summary>Whether the character reappears at its usual position after the tip. False if it is busy, for example delivering an order.</summary>
    protected virtual bool IsFree => true;

    internal BubbleTooltip? Tooltip { get; private set; }

    /// <summary>Whether the player has clicked the character or the text after reading it. False if the text was closed by a click on something else.</summary>
    protected bool IsAnswered { get; private set; }

    public bool Cooldown => _cooldownTime.IsActive;

    /// <summary>The animation that returns the tip's character to its usual position. The next tip waits for its end.</summary>
    public Task CharacterReturned { get; private set; } = Task.CompletedTask;

    /// <summary>The position of the character, or null if the tip isn't visible.</summary>
    public Vector3? Position => _character.Alive()?.Object.WorldPosition;

    /// <summary>Shows the tip. Completes when its speech bubble is visible.</summary>
    public abstract Task Show();

    /// <param name="complete">Whether the tip is never shown again. Some tips then react in an override.</param>
    public virtual void Hide(bool complete)
    {
        Unsubscribe();
        Tooltip.Alive()?.Close();
        CharacterReturned = GoHome(_character.Alive(), _atHome);
        (_character, _atHome, Tooltip) = (null, null, null);
    }

    public virtual void Dispose() { }

    public void SetCooldown() => _cooldownTime = Timestamp.Now + data.cooldown;

    /// <summary>Subscribes to clicks on the character and to the closing of the text, since both can complete the tip.</summary>
    public void Subscribe()
    {
        Unsubscribe();
        IsAnswered = false;
        _character.Alive()?.OnTapEvent += OnTap;
        Tooltip.Alive()?.OnClosed += OnClosed;
    }

    /// <param name="pivot">The position of the character, relative to the area that the target covers on the ground.</param>
    protected Task ShowCharacter(LString text, SceneObject target, Pivot? pivot = null) =>
        ShowCharacter(text, target.GetPivotPosition(pivot ?? Pivot.center));

    protected async Task ShowCharacter(LString text, Vector3 position)
    {
        if (GameSceneMovables.Get() is not { } movables)
            return;
        _atHome = movables.GetEntity(CharacterData);
        if (_atHome is { Object.Active: true } leaving)
            await leaving.PlayFadeAnim(fadeOut: true).Ended;
        // The game may have restarted in the meantime.
        if (movables.IsDestroyed)
            return;
        var character = _character = await movables.SpawnEntity(CharacterData);
        character.Object.Name += $" [Tip {data.id}]";
        character.Object.WorldPosition = position;
        character.PlayFadeAnim(fadeOut: false);
        Tooltip = new(TipsData.Instance.rewards);
        character.ui.AddUI(Tooltip, character.Bounds.Max.Y * character.Object.Scale.Y + Gap, Tooltip.Message);
        Subscribe();
        await Tooltip.Show(character, text);
    }

    /// <summary>Shows the character at the crossroad, for tips about something that isn't on the farm.</summary>
    protected Task ShowAtCrossroad(LString text) => ShowCharacter(text, FieldSpace.ToWorld(TipsData.Instance.crossroadPosition));

    /// <summary>Removes the character of the tip, and then shows the same person at the usual position again.</summary>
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

    void Unsubscribe()
    {
        _character.Alive()?.OnTapEvent -= OnTap;
        Tooltip.Alive()?.OnClosed -= OnClosed;
    }

    void OnClosed() => CompleteAfterPress().Forget();

    /// <summary>Completes the tip after its text has closed. If a click on the character closed it, <see cref="Answer"/> completes the tip instead.</summary>
    async Task CompleteAfterPress()
    {
        var closed = Tooltip;
        while (WorldController.Touch != null)
            await 0f;
        if (Tooltip == closed && !IsAnswered)
            Complete();
    }

    void OnTap() => Answer().Forget();

    /// <summary>Called when the player clicks the character. The first click opens the text, the next one completes the tip.</summary>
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
        Unsubscribe();
        GameSceneTips.Get()?.CompleteCurrentTip().Forget();
    }
}
