using Corvane.World;

namespace Corvane.Farm;

/// <summary>The end of a construction: balloons rise, and the walls sink into the ground.</summary>
public sealed class ContructFinishView : Component
{
    /// <summary>Seconds in which the walls sink, and in which the balloons rise.</summary>
    const float Duration = .7f, FlightTime = 2.6f;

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
        Celebrate(Object.Parent!, Object.WorldPosition, Object.CalculateBounds().Size).Forget();
        float height = Object.Scale.Y;
        await this.Animate(0, 1, Duration, progress =>
        {
            float share = 1 - .8f * progress;
            Object.Scale = Object.Scale with { Y = height * share };
            finished.Alive()?.Scale = new(1, 1 / share, 1);
        }, Ease.OutQuad).Ended;
    }

    /// <summary>Goes on when the site is long gone.</summary>
    /// <param name="among">What the site belongs to.</param>
    /// <param name="place">Where it stands.</param>
    /// <param name="size">Of the site.</param>
    static async Task Celebrate(SceneObject among, Vector3 place, Vector3 size)
    {
        Puff.Dust(among, place, size with { Y = .2f }, 24, scale: 1.5f);
        var balloons = await Task.WhenAll(Colors.Select(color => Release(among, color)));
        // Behind the house nobody would see them.
        var before = place + FieldSpace.Near * (size.Z * .7f);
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

    /// <summary>They spread from side to side as they rise, whichever way the building is turned, sway a little, and are gone at the top.</summary>
    static void SetProgress(SceneObject balloon, Vector3 place, float share, int row, float progress)
    {
        float spread = Ease.OutCubic.At(progress) * (3 * share - 1.5f), sway = .12f * MathF.Sin(progress * 9 + share * 5);
        balloon.WorldPosition = place + FieldSpace.Right * (spread + sway) + new Vector3(0, (row * .8f + 3) * progress, 0);
        balloon.Scale = new(MathF.Min(1.1f, MathF.Min(10 * progress, 8 - 8 * progress)));
    }
}
