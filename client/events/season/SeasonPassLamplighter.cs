namespace Corvane.Gui.Events;

/// <summary>The lamplighter, who stands at the player's current stage of the season. A speech bubble says how many points the next stage needs.</summary>
public sealed class SeasonPassLamplighter : UIComponent
{
    const float Side = 440;

    readonly Figure _figure = new(App.Assets.Get<Sprite>("victoria"), Side) { IsMirrored = true };
    readonly Amount _missingPoints = new("seasonPoint", "", 38);

    public SeasonPassLamplighter()
    {
        Rect.Size = new(Side);
        // The tail of the bubble ends at the lamplighter's head.
        Children = [_figure, new Bubble(_missingPoints) { Padding = new(22, 16), TailLength = 24 }.Over(206, 2)];
        LoadPicture().Forget();
    }

    public int MissingPoints { set => _missingPoints.Text = $"{value}"; }

    /// <summary>Replaces the small picture, which is always available, with a sharp one. The season's screen has usually loaded it already.</summary>
    async Task LoadPicture() => _figure.Person = await App.Assets.LoadAsync<Sprite>("lamplighterFigure");

    /// <summary>Makes the lamplighter lean towards the next lamp. Completes before they straighten up again, so that the lamp can be lit meanwhile.</summary>
    public async Task Lean()
    {
        const float Angle = -7, Time = .22f;
        await Turn(0, Angle, Ease.OutQuad).Ended;
        Turn(Angle, 0, Ease.InOutQuad).After(Time);

        Tween Turn(float from, float to, Ease ease) => _figure.Animate(from, to, Time, angle => _figure.Object.Angles = new(0, 0, angle), ease).InRealTime();
    }
}
