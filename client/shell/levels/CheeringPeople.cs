namespace Corvane.Gui.Shell;

/// <summary>The people who cheer on the <see cref="LevelUpScreen"/>: a girl on the left and a boy on the right.</summary>
sealed class CheeringPeople
{
    /// <summary>The width that both together need beside the panel, in UI units.</summary>
    const float NeededSpace = 760;

    readonly Figure _girl = new(App.Assets.Get<Sprite>("cheeringGirl"), 860), _boy = new(App.Assets.Get<Sprite>("cheeringBoy"), 860);
    Tween? _sway;

    public Figure[] Figures => [_girl, _boy];

    /// <summary>Replaces the small pictures, which are always in memory, with sharp ones.</summary>
    public async Task LoadPictures()
    {
        _girl.Person = await App.Assets.LoadAsync<Sprite>("cheeringGirlFigure");
        _boy.Person = await App.Assets.LoadAsync<Sprite>("cheeringBoyFigure");
    }

    /// <summary>Positions the people beside the panel. If there isn't enough space, they look over its upper edge instead.</summary>
    public void Arrange(float screenWidth, float panelWidth)
    {
        bool fitsBeside = screenWidth - panelWidth > NeededSpace;
        // The distance of each person from the middle of the lower edge: to the side, and upwards.
        var (x, y, scale) = fitsBeside ? (screenWidth / 2 - 206, -170, .8f) : (500, 130, 1);
        _girl.Rect.Position = new(-x, y);
        _boy.Rect.Position = new(x, y);
        _girl.Object.Scale = _boy.Object.Scale = new(scale);
    }

    /// <summary>Lets the people jump up from below, and then sway from side to side until <see cref="Stop"/> is called.</summary>
    public void Cheer()
    {
        foreach (var figure in Figures)
            figure.Animate(-420, 0, .45f, y => figure.Rect.Shift = new(0, y), Ease.OutBack).InRealTime();
        _sway = _girl.Animate(0, MathF.Tau, 1.3f, time =>
        {
            _girl.Object.Angles = new(0, 0, 2.4f * MathF.Sin(time));
            // The boy is ahead of the girl, so that they don't sway in step.
            _boy.Object.Angles = new(0, 0, 2.4f * MathF.Sin(time + 2));
        }, Ease.Linear).InRealTime().Repeat();
    }

    public void Stop() => _sway?.Kill();
}
