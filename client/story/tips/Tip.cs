using Corvane.Gui.World;
using Corvane.World;

namespace Corvane.Story;

/// <summary>A suggestion by a character, who appears in the world.</summary>
/// <remarks>
/// <see cref="GameSceneTips"/> shows one tip at a time, when <see cref="CanShow"/> is true. It hides the tip when <see cref="CanHide"/> is true, and shows it
/// again later. It drops tips that aren't <see cref="IsActual"/> any more.
/// </remarks>
public abstract class Tip(TipData data) : IDisposable
{
    /// <summary>The character who gives the tip, and what the character says. Null while the tip is hidden.</summary>
    TipVisit? _visit;
    TipMessage? _message;

    Timestamp _cooldownTime;

    public TipData Data => data;

    /// <summary>Whether the player may still need the tip. Otherwise, it is never shown again.</summary>
    public virtual bool IsActual => data.untilLevel < 0 || Inventory.InstanceReadonly.level < data.untilLevel;

    public abstract bool CanShow { get; }

    public virtual bool CanHide => !CanShow;

    /// <summary>How often <see cref="CanHide"/> is checked, in seconds.</summary>
    public virtual float CanHideDelay => 1;

    /// <summary>Whether the player has completed the tip so recently that it isn't shown again yet.</summary>
    public bool Cooldown => _cooldownTime.IsActive;

    /// <summary>The animation that returns the tip's character to its usual position. The next tip waits for its end.</summary>
    public Task CharacterReturned { get; private set; } = Task.CompletedTask;

    /// <summary>The position of the character, or null if the tip isn't visible.</summary>
    public Vector3? Position => _visit?.Character.Alive()?.Object.WorldPosition;

    protected virtual CharacterData CharacterData => GlobalConfigs.Instance.characters.lisa;

    /// <summary>Whether the character reappears at its usual position after the tip. False if it is busy, for example delivering an order.</summary>
    protected virtual bool IsFree => true;

    /// <inheritdoc cref="TipMessage.IsAnswered"/>
    protected bool IsAnswered => _message is { IsAnswered: true };

    internal BubbleTooltip? Tooltip => _message?.Tooltip;

    /// <summary>Shows the tip. Completes when its speech bubble is visible. Only then can the tip be hidden again.</summary>
    public abstract Task Show();

    /// <param name="complete">Whether the tip is never shown again. Some tips then react in an override.</param>
    public virtual void Hide(bool complete)
    {
        Utils.Take(ref _message)?.Close();
        CharacterReturned = Utils.Take(ref _visit)?.End(() => IsFree) ?? Task.CompletedTask;
    }

    public virtual void Dispose() { }

    public void SetCooldown() => _cooldownTime = Timestamp.Now + data.cooldown;

    /// <inheritdoc cref="TipMessage.Listen"/>
    public void ListenForAnswer() => _message?.Listen();

    /// <param name="pivot">The position of the character, relative to the area that the target covers on the ground.</param>
    protected Task ShowCharacter(LString text, SceneObject target, Pivot? pivot = null) =>
        ShowCharacter(text, target.GetPivotPosition(pivot ?? Pivot.center));

    protected async Task ShowCharacter(LString text, Vector3 position)
    {
        _visit = await TipVisit.Begin(CharacterData, position);
        if (_visit?.Character is not { } character)
            return;
        character.Object.Name += $" [Tip {data.id}]";
        _message = new(character, () => GameSceneTips.Get()?.CompleteCurrentTip().Forget());
        await _message.Show(text);
    }

    /// <summary>Shows the character at the crossroad, for tips about something that isn't on the farm.</summary>
    protected Task ShowAtCrossroad(LString text) => ShowCharacter(text, FieldSpace.ToWorld(TipsData.Instance.crossroadPosition));
}
