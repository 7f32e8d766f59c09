using Corvane.Story;

namespace Corvane.World;

/// <summary>Changes the appearance of an object at the moment when it comes into view, so that the player doesn't see the change.</summary>
/// <param name="random">The source of random numbers. Null uses the shared one.</param>
public abstract class ScreenOffBase(Random? random)
{
    readonly Random _random = random ?? Random.Shared;

    public bool ScreenOffEnabled { get; private protected set; }

    /// <summary>Chooses an appearance for the object and shows it.</summary>
    public abstract void OnPlay();

    public virtual void SetOffScreenEnabled(bool enabled) => ScreenOffEnabled = enabled;

    public void PlayOnAwake() => OnPlay();

    public void SubscribeToCullingGroup(VisibilityArea area) => area.Changed += OnStateChanged;

    /// <summary>Changes the appearance when the object comes into view, except during a tutorial, which may point at the object.</summary>
    void OnStateChanged(bool isVisible)
    {
        if (isVisible && ScreenOffEnabled && !TutorialSystem.active)
            OnPlay();
    }

    protected float RandomValue => _random.NextSingle();

    /// <summary>Returns a random index. Indices with a larger weight are chosen more often. -1 if all weights are 0.</summary>
    protected int Draw(ReadOnlySpan<float> weights)
    {
        float sum = 0;
        foreach (float weight in weights)
            sum += weight;
        float value = RandomValue * sum;
        for (int i = 0; i < weights.Length; i++)
        {
            if (weights[i] > 0 && value <= weights[i])
                return i;
            value -= weights[i];
        }
        return -1;
    }
}
