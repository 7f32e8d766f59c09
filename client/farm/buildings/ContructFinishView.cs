namespace Corvane.Farm;

/// <summary>Plays the end of a construction or land clearing: the scaffolding or tools with this component sink into the ground, and balloons rise.</summary>
public sealed class ContructFinishView : Component
{
    public enum HideSound
    {
        Default = 0,
        PremiumDoghouse = 1,
    }

    public HideSound hideSound { get; init; }

    /// <summary>Plays the animation. The caller then removes what is left of the scaffolding. Balloons still rise if its parent remains.</summary>
    /// <param name="finished">The finished building inside the scaffolding, with a scale of 1, or null.</param>
    public async Task Hide(SceneObject? finished = null)
    {
        var sound = hideSound == HideSound.PremiumDoghouse ? SoundConfig.C.finishConstructPremiumDoghouseEvent : SoundConfig.C.finishConstructEvent;
        sound.PlayOnceInDefault();
        FinishCelebration.Play(Object.Parent!, Object.WorldPosition, Object.CalculateBounds().Size).Forget();
        float height = Object.Scale.Y;
        await this.Animate(0, 1, seconds: .7f, progress => SetProgress(progress, height, finished), Ease.OutQuad).Ended;
    }

    /// <summary>Lets the scaffolding sink until a fifth of it is left. The finished building inside it grows in return, and so keeps its height.</summary>
    void SetProgress(float progress, float height, SceneObject? finished)
    {
        float share = 1 - .8f * progress;
        Object.Scale = Object.Scale with { Y = height * share };
        finished.Alive()?.Scale = new(1, 1 / share, 1);
    }
}
