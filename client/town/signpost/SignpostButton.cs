using Corvane.Spending;
using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>A board on the signpost that leads to a building. It has a mark while the player can do or collect something there.</summary>
/// <remarks>The board is hidden until the building is built. A click does the same as a click on the building itself.</remarks>
public abstract class SignpostButton : UIComponent
{
    const float Height = 66, TextStart = 62, FaceRadius = 31;

    /// <summary>The width of the board's pointed end, in UI units. The text doesn't extend into it.</summary>
    const float Tip = 58;

    readonly NotifyMark _notify = new();
    readonly Badge _count = new("", Tone.Sky, 20);
    readonly Button _button = new();

    /// <summary>Creates a board with one word, if possible, and the picture of the character who runs the building.</summary>
    protected SignpostButton(Lkey name, string person, Color back)
    {
        var text = Lettering.Outlined("", 27, Palette.Sign.Ink, Color.Hex(0xFFF3D6), .17f).Localized(name);
        var face = new Portrait(App.Assets.Get<Sprite>(person), back, FaceRadius);
        face.Rect.IgnoresLayout = _notify.Rect.IgnoresLayout = _count.Rect.IgnoresLayout = true;
        _button.Clicked = Go;
        _button.StateChanged = _ => Rect.Shift = new(0, _button.State == ControlState.Pressed ? -4 : 0);
        Rect.Size = new(0, Height);
        Rect.MinWidth = 234;
        With =
        [
            _button,
            new ShapeImage { Shape = new ArrowBoardShape(Height) },
            new Row { Padding = new(TextStart, 0, Tip, 8), Align = new(0, .5f), FitsWidth = true }
        ];
        Children = [text, face.On(Anchor.Left, 16, 2), _notify.In(Anchor.TopRight, new(0, 4, 34, 0)), _count.On(Anchor.TopRight, 34, 4)];
    }

    /// <summary>Whether the player can do or collect something at the building. If so, its board on the signpost has a mark.</summary>
    protected abstract bool HasNews { get; }

    /// <summary>A number on the board, such as how many rounds the player can start. Hidden if it is 0, or while <see cref="HasNews"/> is true.</summary>
    protected virtual int Count => 0;

    /// <summary>Whether the player can use the building yet. If not, its board on the signpost is hidden, even if the building is built.</summary>
    protected virtual bool IsInUse => true;

    /// <summary>Shows or hides the board, and updates its marks.</summary>
    /// <returns>True if the board is visible.</returns>
    public bool UpdateView()
    {
        bool isOpen = IsBuilt && IsInUse;
        Object.Active = isOpen;
        if (!isOpen)
            return false;
        _notify.SetActive(NotifyMark.Type.Complete, HasNews);
        int count = HasNews ? 0 : Count;
        _count.Object.Active = count > 0;
        _count.Text = $"{count}";
        return true;
    }

    protected abstract bool IsBuilt { get; }

    protected abstract void Go();
}

/// <typeparam name="T">The class of the building to which the board leads.</typeparam>
/// <inheritdoc/>
public abstract class SignpostButton<T>(Lkey name, string person, Color back) : SignpostButton(name, person, back) where T : CityBuildingBehaviour
{
    T? _building;

    protected sealed override bool IsBuilt =>
        (_building = _building.Alive() ?? GameScenePlayerCity.Get()?.GetSlot<T>()) is { Interactable: true, isBuilt: true };

    protected sealed override void Go() => ItemFinderUtils.ShowCityBuilding<T>(needTap: true).Forget();
}
