using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>Tells that a score counts several times.</summary>
public sealed class MultiplierMarkerView : UIComponent
{
    readonly CanvasGroup _canvasGroup = new();
    readonly Badge _multiplierCount;

    /// <param name="radius">Of the disc.</param>
    public MultiplierMarkerView(float radius = 46)
    {
        _multiplierCount = new("", Tone.Honey, radius);
        Rect.Size = default;
        With = [_canvasGroup];
        Children = [_multiplierCount];
    }

    public float Alpha { get => _canvasGroup.Alpha; set => _canvasGroup.Alpha = value; }

    public void Setup(Data data)
    {
        Object.Active = data.isEnabled;
        _multiplierCount.Localized(GlobalKeys.XValueMerged[data.multiplierCoef]);
    }

    /// <param name="isEnabled">The score counts several times at all.</param>
    /// <param name="multiplierCoef">How often.</param>
    public readonly record struct Data(bool isEnabled, float multiplierCoef);
}
