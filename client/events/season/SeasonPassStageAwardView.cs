namespace Corvane.Gui.Events;

/// <summary>A stage of the season with its awards, drawn as a lamp. A character marks the last completed stage as the current one.</summary>
/// <remarks>
/// To animate changes, the list first shows the state that the player saw last, with <see cref="SetUncompleted"/>, <see cref="SetLockerActive"/> and
/// <see cref="SetGoldAwardLocked"/>. Then a new golden pass unlocks the golden awards of all stages (<see cref="PlayUnlockGold"/>), and each new stage is
/// completed (<see cref="PlayCompleted"/>) and marked (<see cref="PlayLockerActive"/>).
/// </remarks>
public sealed class SeasonPassStageAwardView : UIComponent, IDataView<SeasonPassRewardsTab.StageAwardData>
{
    /// <summary>The size of a stage. The current one is wider, because a character stands to the right of its lamp.</summary>
    const float Height = 780, Width = 206, MarkedWidth = 360;

    const float Middle = Width / 2;

    // The vertical positions of the drawing's parts, from the top: golden award, top of the lamp, stage number, normal award, and the ground.
    const float GoldenY = 200, LampY = 300, NumberY = 380, SimpleY = 556, Ground = 724;

    /// <summary>The distance from the top of the drawing to the wire, and from the middle of a lamp to the end of the wire.</summary>
    const float WireY = 340, WireInset = 54;

    /// <summary>How long the character who marks the current stage takes to appear or disappear, in seconds.</summary>
    const float LockerTime = .5f;

    readonly ShapeImage _lamp = new() { TakesPointers = false };

    /// <summary>The string of light bulbs from this lamp to the next one. It shows the player's progress to the next stage.</summary>
    readonly ShapeImage _wire = new() { TakesPointers = false };

    readonly Label _stageText = Lettering.Outlined("", 42);
    readonly Figure _walker = new(App.Assets.Get<Sprite>("victoria"), 440) { IsMirrored = true };
    readonly Amount _missing = new("seasonPoint", "", 38);

    /// <summary>The character who marks the current stage, with a speech bubble.</summary>
    readonly Panel _locker;

    readonly CanvasGroup _lockerAlpha = new();
    SeasonPassRewardsTab.StageAwardData? _data;

    public SeasonPassStageAwardView()
    {
        Rect.Size = new(Width, Height);
        var bubble = new Bubble(_missing) { Padding = new(22, 16), TailLength = 24 };
        _locker = new Panel { With = [_lockerAlpha], Children = [_walker.OnFoot(304, 768), bubble.Over(290, 330)] }.At(0, 0, Width, Height);
        Children =
        [
            _wire,
            _lamp.Around(Middle, (LampY + Ground) / 2, 110, Ground - LampY),
            _stageText.Around(Middle, NumberY),
            GoldenView.Around(Middle, GoldenY),
            SimpleView.Around(Middle, SimpleY),
            _locker
        ];
    }

    public SeasonPassAwardView SimpleView { get; } = new();

    public SeasonPassAwardGoldenView GoldenView { get; } = new();

    public Sprite Person { set => _walker.Person = value; }

    public void SetData(SeasonPassRewardsTab.StageAwardData data)
    {
        _data = data;
        // Stage 0 is complete from the start of the season, so its number isn't shown.
        _stageText.Text = data.stageIndex == 0 ? "" : $"{data.stageIndex}";
        _missing.Text = $"{data.missingPoints}";
        _wire.Object.Active = !data.isLast;
        SimpleView.SetData(data.simpleAward);
        GoldenView.SetData(data.goldenAward);
        SetStageCompleted(data.completed);
        SetLockerActive(data.showLocker);
        SetProgress(data.wire);
    }

    public void SetStageCompleted(bool completed)
    {
        _lamp.Shape = new LampShape(SeasonStageSectionIcon.GetTone(_data!.section), completed);
        _stageText.WithOutline(completed ? Tone.Honey.Ink : Color.Hex(0x2F3A78));
    }

    /// <summary>Marks this stage as the current one, or removes the mark. The mark is a character who says how many points the next stage needs.</summary>
    public void SetLockerActive(bool active)
    {
        _locker.Object.Active = active;
        ShowLocker(active ? 1 : 0);
    }

    /// <summary>Shows the stage as not completed, so that its completion can be animated.</summary>
    public void SetUncompleted()
    {
        SetStageCompleted(false);
        SetProgress(0);
        // Completed depends on the award's data, not on the state that the view shows.
        if (SimpleView.Completed)
            SimpleView.SetState(SeasonPassAwardView.AwardItemState.NotAvailable);
        if (GoldenView.Completed)
            GoldenView.SetState(SeasonPassAwardView.AwardItemState.NotAvailable);
    }

    /// <summary>Shows the golden award as locked, so that unlocking it can be animated.</summary>
    public void SetGoldAwardLocked() => GoldenView.SetState(SeasonPassAwardView.AwardItemState.Locked);

    public void SetProgress(float value)
    {
        // Each change redraws the light bulbs, so the value changes only in large steps.
        var shape = new GarlandShape(MathF.Round(value * 12) / 12);
        if (!shape.Equals(_wire.Shape))
            _wire.Shape = shape;
    }

    public Tween AnimateProgress(float from, float to, float seconds) => _wire.Animate(from, to, seconds, SetProgress, Ease.Linear).InRealTime();

    /// <summary>Animates the completion of this stage, and makes its awards available.</summary>
    public async Task PlayCompleted()
    {
        SetStageCompleted(true);
        SoundConfig.C.seasonLampEvent.PlayOnceInUI();
        var shown = new List<Tween>
        {
            _lamp.Animate(0, 1, .5f, time => _lamp.Object.Scale = new(1 + .12f * MathF.Sin(time * MathF.PI)), Ease.OutQuad).InRealTime()
        };
        foreach (var view in (SeasonPassAwardView[])[SimpleView, GoldenView])
            if (view.Completed)
            {
                view.SetState(view.AwardData.state);
                shown.Add(view.PlayGet());
            }
        await Task.WhenAll(shown.Select(tween => (Task)tween.Ended));
    }

    /// <summary>Makes the character beside this stage lean towards the next stage, which is about to be completed.</summary>
    public async Task PlayLighting()
    {
        const float Lean = -7, Time = .22f;
        await Turn(0, Lean, Ease.OutQuad).Ended;
        Turn(Lean, 0, Ease.InOutQuad).After(Time);

        Tween Turn(float from, float to, Ease ease) => _walker.Animate(from, to, Time, angle => _walker.Object.Angles = new(0, 0, angle), ease).InRealTime();
    }

    /// <summary>Animates how the golden award is unlocked.</summary>
    /// <param name="canShowReadyState">Whether the player had already completed the stage, so that the award becomes available at once.</param>
    public async Task PlayUnlockGold(bool canShowReadyState)
    {
        if (!await GoldenView.PlayUnlock().Ended)
            return;
        GoldenView.SetState(canShowReadyState ? GoldenView.AwardData.state : SeasonPassAwardView.AwardItemState.NotAvailable);
        if (canShowReadyState && GoldenView.Completed)
            await GoldenView.PlayGet().Ended;
    }

    /// <summary>Marks this stage as the current one, or removes the mark, by fading the character beside it in or out.</summary>
    public async Task PlayLockerActive(bool active)
    {
        _locker.Object.Active = true;
        await _locker.Animate(active ? 0 : 1, active ? 1 : 0, LockerTime, ShowLocker, Ease.InOutQuad).InRealTime().Ended;
        _locker.Alive()?.Object.Active = active;
    }

    /// <summary>Fades the character who marks the current stage, and makes the stage wide enough.</summary>
    /// <param name="share">How visible the character is, from 0 to 1.</param>
    void ShowLocker(float share)
    {
        float width = float.Lerp(Width, MarkedWidth, share);
        _lockerAlpha.Alpha = share;
        Rect.Size = new(width, Height);
        // The wire hangs lower if it is longer.
        _wire.At(Middle + WireInset, WireY, width - 2 * WireInset, 20 + 14 * share);
    }
}
