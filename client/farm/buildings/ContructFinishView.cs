using Corvane.Network;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>The end of a construction: balloons rise, and the walls sink into the ground.</summary>
public sealed class ContructFinishView : Component
{
    /// <summary>Seconds.</summary>
    const float Duration = .7f;

    static readonly ShaderValueName Tint = "_Color";

    static readonly Color[] Colors = [Color.Hex(0xE2574C), Color.Hex(0xF6C445), Color.Hex(0x58B7E8), Color.Hex(0x8BCB5C), Color.Hex(0xB98AE0), Color.Hex(0xF39A4A)];

    public enum HideSound
    {
        Default = 0,
        PremiumDoghouse = 1,
    }

    public HideSound hideSound { get; init; }

    /// <summary>Ends when the walls are gone.</summary>
    /// <param name="finished">What stands within them already, and stays.</param>
    public async Task Hide(SceneObject? finished = null)
    {
        (hideSound == HideSound.PremiumDoghouse ? SoundConfig.C.finishConstructPremiumDoghouseEvent : SoundConfig.C.finishConstructEvent).PlayOnceInDefault();
        var balloons = await Task.WhenAll(Colors.Select(Release));
        float height = Object.Scale.Y;
        await this.Animate(0, 1, Duration, progress =>
        {
            float share = 1 - .8f * progress;
            Object.Scale = Object.Scale with { Y = height * share };
            finished.Alive()?.Scale = new(1, 1 / share, 1);
            for (int i = 0; i < balloons.Length; i++)
                SetProgress(balloons[i], i / (float)balloons.Length, i % 2, progress);
        }, Ease.OutQuad).Ended;
        foreach (var balloon in balloons)
            balloon.Destroy();
    }

    async Task<SceneObject> Release(Color color)
    {
        var balloon = await App.Assets.BuildAsync("balloon");
        var paint = new RenderGroup();
        paint.Values.Set(Tint, color);
        balloon.Add(paint);
        if (!IsDestroyed)
            Object.Parent!.AddChild(balloon);
        return balloon;
    }

    /// <summary>They spread from side to side as they rise, whichever way the building is turned, and are gone at the top.</summary>
    void SetProgress(SceneObject balloon, float share, int row, float progress)
    {
        balloon.WorldPosition = Object.WorldPosition + (FieldSpace.Right * (3 * share - 1.5f) + new Vector3(0, row + 3, 0)) * progress;
        balloon.Scale = new(MathF.Min(1, 3 - 3 * progress));
    }
}
