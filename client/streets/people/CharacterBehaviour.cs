namespace Corvane.Streets;

public enum CharacterAnimType
{
    Idle,
    Walk,
    Greeting,
    Rummage,
}

/// <summary>A character with a name and a voice, who waves when the player clicks.</summary>
public class CharacterBehaviour : CitizenBehaviour
{
    /// <summary>The speed at which the steps of the walking animation fit the ground, in world units per second.</summary>
    const float UsualSpeed = .5f;

    /// <summary>The record of the character.</summary>
    /// <exception cref="InvalidCastException">The object was created from a record that isn't a character.</exception>
    public new CharacterData data => (CharacterData)base.data;

    public bool IsWalking { get; private set; }

    /// <summary>Plays an animation. The speed of the walking animation matches the speed of the character.</summary>
    public void PlayAnim(CharacterAnimType type) => PlayAnim(type, type == CharacterAnimType.Walk ? data.speed / UsualSpeed : 1);

    /// <summary>Plays an animation until another one is played. The usual speed is 1.</summary>
    public void PlayAnim(CharacterAnimType type, float speed) => View.Alive()?.Model.GetBelow<IAnimation>()?.Play(GetState(type), 0, null, speed);

    /// <summary>Plays an animation once, then the usual one again. A walking character stops in the meantime.</summary>
    /// <param name="state">The name of the animation state. Ignored if the character's model doesn't have it.</param>
    public void PlayOnce(string state)
    {
        if (View.Alive()?.Model.GetBelow<FBXAnimationController>() is not { } model || model.FindState(state) == null)
            return;
        model.Play(state, done: () => PlayAnim(IsWalking ? CharacterAnimType.Walk : CharacterAnimType.Idle));
        if (!IsWalking || MoveSequence is not { } move)
            return;
        move.Pause();
        model.WaitForEnd().OnCompleted(move.Resume);
    }

    protected override void OnMoveStart()
    {
        base.OnMoveStart();
        IsWalking = true;
        PlayAnim(CharacterAnimType.Walk);
    }

    protected override void OnMoveComplete()
    {
        base.OnMoveComplete();
        IsWalking = false;
        PlayAnim(CharacterAnimType.Idle);
    }

    protected override Task OnTap()
    {
        PlayOnce(GetState(CharacterAnimType.Greeting));
        new SoundData { asset = data.voice }.PlayEntityInDefault(this, isSingle: true);
        return base.OnTap();
    }

    static string GetState(CharacterAnimType type) => type switch
    {
        CharacterAnimType.Walk => "walk",
        CharacterAnimType.Greeting => "greeting",
        CharacterAnimType.Rummage => "rummage",
        _ => "idle",
    };
}
