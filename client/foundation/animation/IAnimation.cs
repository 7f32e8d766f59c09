namespace Corvane;

/// <summary>A model with named states, such as "default", "work", "done", "wait" and "jump".</summary>
public interface IAnimation
{
    IEnumerable<string> StateNames { get; }

    /// <summary>The state that it is in. Null when it stands still.</summary>
    string? StateName { get; }

    /// <summary>Goes into a state. When it is already playing, nothing changes, and <paramref name="done"/> is dropped.</summary>
    /// <param name="name">An unknown one stops the model.</param>
    /// <param name="time">Where to begin, in seconds.</param>
    /// <param name="done">Called at each end of the state until another one is set up. To go on after a state, await <see cref="FBXAnimationExt.PlayAsync"/>, which can't be left waiting.</param>
    /// <param name="speed">Of the movements. The state takes as long as ever.</param>
    void Play(string name, float time = 0, Action? done = null, float speed = 1);

    /// <summary>Ends when what plays now has come to its end, gives way to another state or is hidden; at once when nothing is to be seen of it.</summary>
    IAwaitable WaitForEnd();
}
