namespace Corvane.Gui.Shell;

/// <summary>Shows the progress of one goal with an icon and a bar.</summary>
public sealed class ProgressWidgetView : UIComponent, IDataView<ProgressWidgetData>
{
    const float FadeInTime = .3f, FadeOutDelay = 2, FadeOutTime = .8f;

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

    public void SetData(ProgressWidgetData data)
    {
        Data = data;
        var kind = IconExtentions.GetIconSprite(GetIcon(data.Type));
        _itemIcon.Show(data.ItemIcon ?? kind);
        _typeIcon.Show(data.ItemIcon == null ? null : kind);
        UpdateProgress();
    }

    public void UpdateProgress()
    {
        if (Data != null)
            _progressBar.SetProgress(Data.CurrentProgress, Data.TotalProgress, useEasing: Object.IsLive);
    }

    /// <summary>Fades the view in. If it is fading out, it becomes fully visible again.</summary>
    public void FadeIn(Action<ProgressWidgetView>? onComplete = null)
    {
        Object.Active = true;
        Fade(1, (1 - _group.Alpha) * FadeInTime, delay: 0, () =>
        {
            UpdateProgress();
            onComplete?.Invoke(this);
        });
    }

    /// <summary>Fades the view out after a delay. Until then, <see cref="FadeIn"/> can keep it visible.</summary>
    public void FadeOut(Action<ProgressWidgetView>? onComplete = null, float delay = FadeOutDelay) => Fade(0, _group.Alpha * FadeOutTime, delay, () =>
    {
        Data = null;
        Object.Active = false;
        onComplete?.Invoke(this);
    });

    public void RestartPunchTween() => DropSystem.GetPunchTween(_itemIcon);

    public Vector2 GetFlyDestination() => _itemIcon.Rect.ScreenAt(.5f, .5f);

    void Fade(float alpha, float seconds, float delay, Action onComplete)
    {
        _fade?.Kill();
        _fade = _group.FadeTo(alpha, seconds).InRealTime().After(delay).OnEnd(finished =>
        {
            if (finished)
                onComplete();
        });
    }

    static string GetIcon(ProgressWidgetData.ProgressType type) => type switch
    {
        ProgressWidgetData.ProgressType.Storage => "farmBarn",
        ProgressWidgetData.ProgressType.SeasonPass => "seasonPoint",
        _ => "storyPoints",
    };
}
