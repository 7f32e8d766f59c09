namespace Corvane.Gui;

/// <summary>Shows a requirement that the player doesn't meet yet, as an icon with a number. The number of a level is inside its icon.</summary>
public sealed class RequirementView : SimpleItemView, IDataView<Requirement>, IDataView<LString>
{
    /// <summary>The number of a level. It disappears together with the icon.</summary>
    readonly LText _countOnIcon;

    public RequirementView(float size = 46) : base(size)
    {
        _countOnIcon = new LText(Lettering.Outlined("", size * .4f, Tone.Honey.Ink)) { Object = { Active = false } };
        icon.Object.AddChild(_countOnIcon);
    }

    /// <summary>The type of the requirement that was shown last. Texts don't change it.</summary>
    public Requirement.Type Type { get; private set; }

    public void SetData(Requirement data)
    {
        Type = data.type;
        // Only a missing requirement has no text.
        SetData((data.type.GetIconSprite(), data.ToLStringShort()!));
        bool isLevel = data.type == Requirement.Type.Level;
        _countOnIcon.text = data.value;
        _countOnIcon.Object.Active = isLevel;
        count.Object.Active = !isLevel;
    }

    /// <summary>Shows a text without an icon, for a requirement that is already described in words.</summary>
    public void SetData(LString data)
    {
        SetData((null, data));
        count.Object.Active = true;
    }
}
