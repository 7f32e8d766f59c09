using Corvane.Spending;
using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>A board on the signpost that leads to a building. It has a mark while the player can do or collect something there.</summary>
/// <remarks>The board is hidden until the building is built. A click does the same as a click on the building itself.</remarks>
public abstract class SignpostButton : UIComponent
{
    const float Height = 66, FaceRadius = 31;

    /// <summary>The space for the picture at the left and for the pointed end at the right, in UI units. The text is between them.</summary>
    const float FaceSpace = 62, TipSpace = 58;

    readonly NotifyMark _notify = new();
    readonly NotifyCounter _count = new(Tone.Sky, 20);
    readonly Button _button = new();

    /// <summary>Creates a board with one word, if possible, and the picture of the character who runs the building.</summary>
    protected SignpostButton(Lkey name, string person, Color back)
    {
        var text = Lettering.Outlined("", 27, Palette.Sign.Ink, Color.Hex(0xFFF3D6), .17f).Localized(name);
        var face = new Portrait(App.Assets.Get<Sprite>(person), back, FaceRadius);
        // The row contains only the text, and makes the board as wide as the text needs.
        face.Rect.IgnoresLayout = _notify.Rect.IgnoresLayout = _count.Rect.IgnoresLayout = true;
        _button.Clicked = OpenBuilding;
        _button.StateChanged = _ => Rect.Shift = new(0, _button.State == ControlState.Pressed ? -4 : 0);
        Rect.Size = new(0, Height);
        Rect.MinWidth = 234;
        With =
        [
            _button,
            new ShapeImage { Shape = new ArrowBoardShape(Height) },
            new Row { Padding = new(FaceSpace, 0, TipSpace, 8), Align = new(0, .5f), FitsWidth = true }
        ];
        // The mark and the number are in the same place, because only one of them is visible at a time.
        const float markX = 34, markY = 4;
        Children = [text, face.On(Anchor.Left, 16, 2), _notify.On(Anchor.TopRight, markX, markY), _count.On(Anchor.TopRight, markX, markY)];
    }

    /// <summary>The building to which the board leads, or null while the town isn't loaded.</summary>
    protected abstract CityBuildingBehaviour? Building { get; }

    /// <summary>Whether the player can use the building yet. If not, its board on the signpost is hidden, even if the building is built.</summary>
    protected virtual bool IsInUse => true;

    /// <summary>Whether the player can do or collect something at the building. If so, its board on the signpost has a mark.</summary>
    protected abstract bool HasNews { get; }

    /// <summary>A number on the board, such as how many rounds the player can start. Hidden if it is 0, or while <see cref="HasNews"/> is true.</summary>
    protected virtual int Count => 0;

    public void UpdateView()
    {
        bool isOpen = Building is { Interactable: true, isBuilt: true } && IsInUse;
        Object.Active = isOpen;
        if (!isOpen)
            return;
        _notify.SetActive(NotifyMark.Type.Complete, HasNews);
        _count.SetCounter(HasNews ? 0 : Count);
    }

    /// <summary>Moves the camera to the building and clicks it.</summary>
    protected abstract void OpenBuilding();
}

/// <typeparam name="T">The class of the building to which the board leads.</typeparam>
/// <inheritdoc/>
public abstract class SignpostButton<T>(Lkey name, string person, Color back) : SignpostButton(name, person, back) where T : CityBuildingBehaviour
{
    // The building is stored, because the board needs it every second.
    protected sealed override CityBuildingBehaviour? Building => field.Alive() ?? (field = GameScenePlayerCity.Get()?.GetSlot<T>());

    protected sealed override void OpenBuilding() => ItemFinderUtils.ShowCityBuilding<T>(needTap: true).Forget();
}
