namespace Corvane;

/// <summary>A model with named animation states, such as "default", "work", "done", "wait" and "jump".</summary>
public interface IAnimation
{
    IEnumerable<string> StateNames { get; }

    /// <summary>The name of the current state, or null if the model is in none.</summary>
    string? StateName { get; }

    /// <summary>Plays a state. If the state is already playing, does nothing and ignores <paramref name="done"/>.</summary>
    /// <param name="name">The name of the state. An unknown name stops the model.</param>
    /// <param name="time">The point in the animation at which the state starts, in seconds.</param>
    /// <param name="done">
    /// Called each time the state ends. Most models repeat the state until another one is played or the model is hidden.
    /// To wait for one end, use <see cref="FBXAnimationExt.PlayAsync"/>, which always completes.
    /// </param>
    /// <param name="speed">The speed of the movements. It doesn't change the duration of the state.</param>
    void Play(string name, float time = 0, Action? done = null, float speed = 1);

    /// <summary>Completes when the current state ends or is replaced, or when the model is hidden. Completes immediately if nothing is playing.</summary>
    IAwaitable WaitForEnd();
}
