namespace Corvane.Gui.Shell;

/// <summary>Shows the progress of one goal with an icon and a bar. It is only visible for a moment, and can then show another goal.</summary>
public sealed class ProgressWidgetView : UIComponent, IDataView<ProgressWidgetData>
{
    /// <summary>The durations of a complete fade, and how long the view stays visible after a call of <see cref="FadeOut"/>, in seconds.</summary>
    const float FadeInTime = .3f, FadeOutTime = .8f, FadeOutDelay = 2;

    readonly Image _itemIcon = new() { KeepsAspect = true, TakesPointers = false }, _typeIcon = new() { KeepsAspect = true, TakesPointers = false };
    readonly CanvasGroup _group = new() { Alpha = 0, TakesPointers = false };
    readonly ProgressBar _progressBar;
    Tween? _fade;

    public ProgressWidgetView()
    {
        var bar = new Bar(Tone.Honey, 38);
        _progressBar = new(bar);
        _itemIcon.Add(_typeIcon.Sized(56, 56).On(Anchor.BottomRight, 4, 18));
        Rect.Size = new(290, 70);
        Object.Active = false;
        With = [_group, new BlockShape(Palette.Card, 30, 6).Drawn()];
        Children = [bar.Sized(186, 38).In(Anchor.Left, new(84, 0, 0, 6)), _itemIcon.Sized(92, 92).On(Anchor.Left, 26, 4)];
    }

    public ProgressWidgetData? Data { get; private set; }
    public bool IsShown => Data != null;

    public void SetData(ProgressWidgetData data)
    {
        Data = data;
        // The icon of the goal's type is small and in the corner of its picture. If there is no picture, the icon takes its place.
        var type = IconExtentions.GetIconSprite(GetIcon(data.Type));
        _itemIcon.Show(data.ItemIcon ?? type);
        _typeIcon.Show(data.ItemIcon == null ? null : type);
        UpdateProgress();
    }

    /// <summary>Updates the bar. Called after each change of the inventory.</summary>
    public void UpdateProgress()
    {
        if (Data != null)
            _progressBar.SetProgress(Data.CurrentProgress, Data.TotalProgress, useEasing: Object.IsLive);
    }

    /// <summary>Fades the view in. If it is fading out, it becomes fully visible again.</summary>
    public void FadeIn(Action<ProgressWidgetView>? onComplete = null)
    {
        Object.Active = true;
        Fade(1, FadeInTime, delay: 0, () =>
        {
            // Not all progress is counted in the inventory, for example that of a season's tasks.
            UpdateProgress();
            onComplete?.Invoke(this);
        });
    }

    /// <summary>Fades the view out after a delay. Until it has disappeared, <see cref="FadeIn"/> can keep it visible.</summary>
    public void FadeOut(Action<ProgressWidgetView>? onComplete = null, float delay = FadeOutDelay) => Fade(0, FadeOutTime, delay, () =>
    {
        Data = null;
        Object.Active = false;
        onComplete?.Invoke(this);
    });

    /// <summary>Makes the icon grow and shrink once, because an item has arrived.</summary>
    public void RestartPunchTween() => DropSystem.GetPunchTween(_itemIcon);

    public Vector2 GetFlyDestination() => _itemIcon.Rect.ScreenAt(.5f, .5f);

    /// <summary>Replaces the current fade, which then doesn't call its <paramref name="onComplete"/>.</summary>
    /// <param name="fullTime">The duration of a complete fade. From a state in between, a fade has the same speed and takes less time.</param>
    void Fade(float alpha, float fullTime, float delay, Action onComplete)
    {
        _fade?.Kill();
        _fade = _group.FadeTo(alpha, MathF.Abs(alpha - _group.Alpha) * fullTime).InRealTime().After(delay).OnEnd(finished =>
        {
            if (finished)
                onComplete();
        });
    }

    static string GetIcon(ProgressWidgetData.ProgressType type) => type switch
    {
        ProgressWidgetData.ProgressType.Storage => "farmBarn",
        ProgressWidgetData.ProgressType.Tale => "storyPoints",
        ProgressWidgetData.ProgressType.SeasonPass => "seasonPoint",
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
    };
}
