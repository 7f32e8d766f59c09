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

    public new CharacterData data => (CharacterData)base.data;
    public bool IsWalking { get; private set; }

    IAnimation? Animation => View.Alive()?.Model.GetBelow<IAnimation>();

    /// <summary>Plays an animation. The speed of the walking animation matches the speed of the character.</summary>
    public void PlayAnim(CharacterAnimType type) => PlayAnim(type, type == CharacterAnimType.Walk ? data.speed / UsualSpeed : 1);

    /// <summary>Plays an animation until another one is played. The usual speed is 1.</summary>
    public void PlayAnim(CharacterAnimType type, float speed) => Animation?.Play(GetState(type), speed: speed);

    /// <summary>Plays an animation once, then the usual one again. A walking character stops in the meantime.</summary>
    /// <param name="state">The name of the animation state. Ignored if the character's model doesn't have it.</param>
    public void PlayOnce(string state)
    {
        if (Animation is not { } animation || !animation.StateNames.Contains(state))
            return;
        animation.Play(state, done: () => PlayAnim(IsWalking ? CharacterAnimType.Walk : CharacterAnimType.Idle));
        if (!IsWalking || MoveSequence is not { } move)
            return;
        // Another click in the meantime doesn't start the same animation again, so the character walks on when it ends.
        move.Pause();
        animation.WaitForEnd().OnCompleted(move.Resume);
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

    /// <summary>Returns the name of the animation state in the models: the name of the type in lower case.</summary>
    static string GetState(CharacterAnimType type) => type.ToString().ToLowerInvariant();
}
