using Corvane.World;

namespace Corvane.Farm;

/// <summary>Plays the end of a construction: balloons rise, and the scaffolding to which this component belongs sinks into the ground.</summary>
public sealed class ContructFinishView : Component
{
    /// <summary>The time in which the scaffolding sinks, and the time in which the balloons rise, in seconds.</summary>
    const float Duration = .7f, FlightTime = 2.6f;

    static readonly ShaderValueName Tint = "_Color";

    static readonly Color[] Colors =
        [Color.Hex(0xE2574C), Color.Hex(0xF6C445), Color.Hex(0x58B7E8), Color.Hex(0x8BCB5C), Color.Hex(0xB98AE0), Color.Hex(0xF39A4A)];

    public enum HideSound
    {
        Default = 0,
        PremiumDoghouse = 1,
    }

    public HideSound hideSound { get; init; }

    /// <summary>Plays the animation. Completes when the scaffolding has sunk into the ground.</summary>
    /// <param name="finished">The finished building inside the scaffolding, or null. It keeps its height while the scaffolding sinks.</param>
    public async Task Hide(SceneObject? finished = null)
    {
        (hideSound == HideSound.PremiumDoghouse ? SoundConfig.C.finishConstructPremiumDoghouseEvent : SoundConfig.C.finishConstructEvent).PlayOnceInDefault();
        Celebrate(Object.Parent!, Object.WorldPosition, Object.CalculateBounds().Size).Forget();
        float height = Object.Scale.Y;
        await this.Animate(0, 1, Duration, progress =>
        {
            float share = 1 - .8f * progress;
            Object.Scale = Object.Scale with { Y = height * share };
            finished.Alive()?.Scale = new(1, 1 / share, 1);
        }, Ease.OutQuad).Ended;
    }

    /// <summary>Shows dust, confetti and balloons. They remain when the scaffolding has been destroyed.</summary>
    static async Task Celebrate(SceneObject among, Vector3 position, Vector3 size)
    {
        Puff.Dust(among, position, size with { Y = .2f }, 24, scale: 1.5f);
        var balloons = await Task.WhenAll(Colors.Select(color => Release(among, color)));
        // The balloons and the confetti start in front of the building, which would otherwise hide them.
        var before = position + FieldSpace.Near * (size.Z * .7f);
        foreach (var color in Colors)
            Puff.Confetti(among, before + new Vector3(0, size.Y / 2, 0), size / 3, 12, color);
        await balloons[0].Animate(0, 1, FlightTime, progress =>
        {
            for (int i = 0; i < balloons.Length; i++)
                SetProgress(balloons[i].Object, before, i / (balloons.Length - 1f), i % 2, progress);
        }, Ease.Linear).Ended;
        foreach (var balloon in balloons)
            balloon.DestroyObject();
    }

    static async Task<Component> Release(SceneObject among, Color color)
    {
        var balloon = await App.Assets.BuildAsync("balloon");
        var paint = new RenderGroup();
        paint.Values.Set(Tint, color);
        balloon.Add(paint);
        if (!among.IsDestroyed)
            among.AddChild(balloon);
        return paint;
    }

    /// <summary>Moves a balloon. The balloons spread to the left and right of the screen as they rise, and shrink to nothing at the top.</summary>
    /// <param name="position">The position from which all balloons start, in the world.</param>
    /// <param name="row">Balloons in row 1 rise higher than those in row 0.</param>
    static void SetProgress(SceneObject balloon, Vector3 position, float share, int row, float progress)
    {
        float spread = Ease.OutCubic.At(progress) * (3 * share - 1.5f), sway = .12f * MathF.Sin(progress * 9 + share * 5);
        balloon.WorldPosition = position + FieldSpace.Right * (spread + sway) + new Vector3(0, (row * .8f + 3) * progress, 0);
        balloon.Scale = new(MathF.Min(1.1f, MathF.Min(10 * progress, 8 - 8 * progress)));
    }
}
