namespace Corvane.Gui.Shell;

/// <summary>The two people who cheer beside the panel of the <see cref="LevelUpScreen"/>.</summary>
sealed class CheeringPeople
{
    /// <summary>The width that both need beside the panel, in UI units.</summary>
    const float Width = 760;

    static readonly string[] Names = ["cheeringGirl", "cheeringBoy"];

    Tween? _sway;

    public Figure[] Figures { get; } = [.. Names.Select(name => new Figure(App.Assets.Get<Sprite>(name), 860))];

    public async Task LoadPictures()
    {
        foreach (var (figure, name) in Figures.Zip(Names))
            figure.Person = await App.Assets.LoadAsync<Sprite>(name + "Figure");
    }

    /// <summary>Positions the people beside the panel. In narrow windows, they look over its upper edge instead.</summary>
    public void Arrange(float screenWidth, float panelWidth)
    {
        bool isWide = screenWidth - panelWidth > Width;
        for (int i = 0; i < Figures.Length; i++)
        {
            Figures[i].Rect.Position = new((2 * i - 1) * (isWide ? screenWidth / 2 - 206 : 500), isWide ? -170 : 130);
            Figures[i].Object.Scale = new(isWide ? .8f : 1);
        }
    }

    /// <summary>Lets the people jump up beside the panel, and then sway from side to side until <see cref="Stop"/> is called.</summary>
    public void Cheer(UIComponent screen)
    {
        foreach (var figure in Figures)
            figure.Animate(-420, 0, .45f, y => figure.Rect.Shift = new(0, y), Ease.OutBack).InRealTime();
        _sway = screen.Animate(0, MathF.Tau, 1.3f, time =>
        {
            for (int i = 0; i < Figures.Length; i++)
                Figures[i].Object.Angles = new(0, 0, 2.4f * MathF.Sin(time + i * 2));
        }, Ease.Linear).InRealTime().Repeat();
    }

    public void Stop() => _sway?.Kill();
}
