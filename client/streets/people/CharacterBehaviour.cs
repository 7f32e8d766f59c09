namespace Corvane.Streets;

public enum CharacterAnimType
{
    Idle,
    Walk,
    Greeting,
    Rummage,
}

/// <summary>Somebody with a name. They greet whoever taps them.</summary>
public class CharacterBehaviour : CitizenBehaviour
{
    /// <summary>At which the steps of the models fit the ground.</summary>
    const float UsualSpeed = .5f;

    /// <exception cref="InvalidCastException">It was made of something that is no character.</exception>
    public new CharacterData data => (CharacterData)base.data;

    public bool IsWalking { get; private set; }

    /// <summary>Who walks faster moves their legs faster.</summary>
    public void PlayAnim(CharacterAnimType type) => PlayAnim(type, type == CharacterAnimType.Walk ? data.speed / UsualSpeed : 1);

    /// <param name="type">Goes on until another one begins.</param>
    /// <param name="speed">Of the movement; 1 is as it was made.</param>
    public void PlayAnim(CharacterAnimType type, float speed) => View.Alive()?.Model.GetBelow<IAnimation>()?.Play(GetState(type), 0, null, speed);

    /// <summary>Does something once, and then goes on. Who walks stands still meanwhile.</summary>
    /// <param name="state">Of the model. Not everybody can do everything.</param>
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
