namespace Corvane.World;

// Draws the player's attention to the entity, and plays the animations of its model.
public abstract partial class EntityBehaviour
{
    /// <summary>The width of the outline that marks an entity, in pixels.</summary>
    public const float OutlineWidth = 4;

    /// <summary>How long an entity blinks when it has become available, in seconds.</summary>
    const float UNLOCK_HIGHLIGHT_DURATION = 3;

    bool _isOutlined;

    /// <summary>Shows or hides a white outline. It stays when the view is replaced. All callers share it, so each can hide what another has shown.</summary>
    public void SetOutline(bool shown)
    {
        if (_isOutlined == shown)
            return;
        _isOutlined = shown;
        UpdateOutline();
    }

    public void Highlight(bool on) => View.Alive()?.blink = on;

    /// <summary>Makes the view light up repeatedly for some seconds. The end also stops highlights that other callers have started.</summary>
    public async Task Highlight(float duration)
    {
        if (View.Alive() == null)
            return;
        Highlight(true);
        await duration;
        Highlight(false);
    }

    /// <summary>Shows the player that the entity has become available.</summary>
    public virtual Task Unlock() => Highlight(UNLOCK_HIGHLIGHT_DURATION);

    public void PlayAnimatorAnim(string name) => View.Alive()?.Model.PlayAnim(name);

    /// <inheritdoc cref="EntityView.PlayTrigger"/>
    public virtual Task<bool> PlayAnimatorAnimAsync(string name) => View.Alive()?.PlayTrigger(name) ?? Task.FromResult(false);

    /// <param name="width">The width in pixels, or 0 to remove the outline.</param>
    protected virtual void ShowOutline(float width) => View.Alive()?.Outline(Color.White, width);

    /// <summary>Also called for each new view, because the outline belongs to the view.</summary>
    void UpdateOutline() => ShowOutline(_isOutlined ? OutlineWidth : 0);
}
