using Corvane.Story;

namespace Corvane.World;

/// <summary>Changes how something looks while the player isn't looking: at the moment when it comes into view again.</summary>
/// <param name="random">Null takes the common one.</param>
public abstract class ScreenOffBase(Random? random)
{
    readonly Random _random = random ?? Random.Shared;

    public bool ScreenOffEnabled { get; private protected set; }

    /// <summary>Makes a change now.</summary>
    public abstract void OnPlay();

    public virtual void SetOffScreenEnabled(bool enabled) => ScreenOffEnabled = enabled;

    public void PlayOnAwake() => OnPlay();

    public void SubscribeToCullingGroup(VisibilityArea area) => area.Changed += OnStateChanged;

    /// <summary>A tutorial may be pointing at it, so it keeps its look meanwhile.</summary>
    void OnStateChanged(bool isVisible)
    {
        if (isVisible && ScreenOffEnabled && !TutorialSystem.active)
            OnPlay();
    }

    protected float RandomValue => _random.NextSingle();

    /// <summary>The index of one of them, the heavier the more often. -1 when none weighs anything.</summary>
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
