namespace Corvane.Gui.Events;

/// <summary>A stage of the season with its awards, drawn as a lamp. The lamplighter marks the last completed stage as the current one.</summary>
/// <remarks>
/// The "Set" methods change the view at once, and the "Play" methods animate a change. The awards tab first sets the state that the player saw last, and then
/// plays what has changed since. Members with "Locker" in their names show or hide the lamplighter.
/// </remarks>
public sealed class SeasonPassStageAwardView : UIComponent, IDataView<SeasonPassRewardsTab.StageAwardData>
{
    /// <summary>The size of a stage. The current one is wider, because the lamplighter stands to the right of its lamp.</summary>
    const float Height = 780, Width = 206, MarkedWidth = 360;

    // The vertical positions of the drawing's parts, from the top: golden award, top of the lamp, wire, stage number, normal award, and the ground.
    const float GoldenY = 200, LampY = 300, WireY = 340, NumberY = 380, SimpleY = 556, Ground = 724;

    /// <summary>The middle of the lamp, and the distance from there to the end of its wire.</summary>
    const float Middle = Width / 2, WireInset = 54;

    readonly ShapeImage _lamp = new() { TakesPointers = false };

    /// <summary>The string of light bulbs from this lamp to the next one. It shows the player's progress to the next stage.</summary>
    readonly ShapeImage _wire = new() { TakesPointers = false };

    readonly Label _stageText = Lettering.Outlined("", 42);
    readonly SeasonPassLamplighter _locker;
    readonly CanvasGroup _lockerAlpha = new();

    public SeasonPassStageAwardView()
    {
        Rect.Size = new(Width, Height);
        _locker = new() { With = [_lockerAlpha] };
        Children =
        [
            _wire,
            _lamp.Around(Middle, (LampY + Ground) / 2, 110, Ground - LampY),
            _stageText.Around(Middle, NumberY),
            GoldenView.Around(Middle, GoldenY),
            SimpleView.Around(Middle, SimpleY),
            // To the right of the lamp, and closer to the viewer.
            _locker.OnFoot(304, Ground + 44)
        ];
    }

    public SeasonPassAwardView SimpleView { get; } = new();
    public SeasonPassAwardGoldenView GoldenView { get; } = new();

    public void SetData(SeasonPassRewardsTab.StageAwardData data)
    {
        // Stage 0 is complete from the start of the season, so its number isn't shown.
        _stageText.Text = data.stageIndex == 0 ? "" : $"{data.stageIndex}";
        _locker.MissingPoints = data.Next?.MissingPoints ?? 0;
        _wire.Object.Active = data.Next != null;
        SimpleView.SetData(data.simpleAward);
        GoldenView.SetData(data.goldenAward);
        SetStageCompleted(data.completed);
        SetLockerActive(data.showLocker);
        SetProgress(data.Next?.Progress ?? 0);
    }

    /// <summary>Lights the lamp or turns it off.</summary>
    public void SetStageCompleted(bool completed)
    {
        _lamp.Shape = new LampShape(SeasonStageSectionIcon.GetTone(SimpleView.AwardData.section), completed);
        _stageText.WithOutline(completed ? Tone.Honey.Ink : Color.Hex(0x2F3A78));
    }

    /// <summary>Marks this stage as the current one, or removes the mark.</summary>
    public void SetLockerActive(bool active)
    {
        _locker.Object.Active = active;
        ShowLocker(active ? 1 : 0);
    }

    /// <summary>Shows the player's progress to the next stage, from 0 to 1.</summary>
    public void SetProgress(float value)
    {
        // Each change redraws the light bulbs, so the value changes only in large steps.
        var shape = new GarlandShape(MathF.Round(value * 12) / 12);
        if (!shape.Equals(_wire.Shape))
            _wire.Shape = shape;
    }

    /// <summary>Shows the stage as not completed. Its data stays the same.</summary>
    public void SetUncompleted()
    {
        SetStageCompleted(false);
        SetProgress(0);
        foreach (var view in (SeasonPassAwardView[])[SimpleView, GoldenView])
            if (view.Completed)
                view.SetState(SeasonPassAwardView.AwardItemState.NotAvailable);
    }

    public void SetGoldAwardLocked() => GoldenView.SetState(SeasonPassAwardView.AwardItemState.Locked);

    /// <summary>Unlocks the golden award, because the player has bought the golden pass.</summary>
    /// <param name="canShowReadyState">Whether the stage is shown as completed, so that the award becomes available at once.</param>
    public async Task PlayUnlockGold(bool canShowReadyState)
    {
        await GoldenView.PlayUnlock().Ended;
        if (IsDestroyed)
            return;
        if (canShowReadyState)
            await PlayAvailable(GoldenView);
        else
            GoldenView.SetState(SeasonPassAwardView.AwardItemState.NotAvailable);
    }

    /// <summary>Lights the bulbs on the way to the next stage, from the first one on.</summary>
    /// <param name="value">The player's progress, from 0 to 1.</param>
    public Task PlayProgress(float value, float seconds) => _wire.Animate(0, value, seconds, SetProgress, Ease.Linear).InRealTime().Ended;

    /// <summary>Makes the lamplighter lean from this stage towards the next one, just before that one is completed.</summary>
    public Task PlayLighting() => _locker.Lean();

    /// <summary>Lights the lamp, and makes the awards available.</summary>
    public Task PlayCompleted()
    {
        SetStageCompleted(true);
        SoundConfig.C.seasonLampEvent.PlayOnceInUI();
        var pulse = _lamp.Animate(0, 1, .5f, time => _lamp.Object.Scale = new(1 + .12f * MathF.Sin(time * MathF.PI)), Ease.OutQuad).InRealTime();
        return Task.WhenAll(pulse.Ended, PlayAvailable(SimpleView), PlayAvailable(GoldenView));
    }

    /// <summary>Marks this stage as the current one, or removes the mark, by fading the lamplighter in or out.</summary>
    public async Task PlayLockerActive(bool active)
    {
        _locker.Object.Active = true;
        await _locker.Animate(active ? 0 : 1, active ? 1 : 0, .5f, ShowLocker, Ease.InOutQuad).InRealTime().Ended;
        _locker.Alive()?.Object.Active = active;
    }

    /// <summary>Shows an award in its real state, with an animation if the player can take it now or has already taken it.</summary>
    static Task PlayAvailable(SeasonPassAwardView award)
    {
        award.SetState(award.AwardData.state);
        return award.Completed ? award.PlayGet().Ended : Task.CompletedTask;
    }

    /// <summary>Fades the lamplighter, and makes the stage wide enough for them.</summary>
    /// <param name="share">How visible the lamplighter is, from 0 to 1.</param>
    void ShowLocker(float share)
    {
        float width = float.Lerp(Width, MarkedWidth, share);
        _lockerAlpha.Alpha = share;
        Rect.Size = new(width, Height);
        // The wire hangs lower if it is longer.
        _wire.At(Middle + WireInset, WireY, width - 2 * WireInset, 20 + 14 * share);
    }
}
