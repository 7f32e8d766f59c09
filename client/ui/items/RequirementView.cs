namespace Corvane.Gui;

/// <summary>Shows a requirement that the player doesn't meet yet, as an icon with a number. The number of a level is inside its icon.</summary>
public sealed class RequirementView : SimpleItemView, IDataView<Requirement>, IDataView<LString>
{
    readonly LText _countOnIcon;

    public RequirementView(float size = 46) : base(size)
    {
        _countOnIcon = new LText(Lettering.Outlined("", size * .4f, Tone.Honey.Ink)) { Object = { Active = false } };
        icon.Object.AddChild(_countOnIcon);
    }

    public Requirement.Type Type { get; private set; }

    public void SetData(Requirement data)
    {
        Type = data.type;
        SetData((data.type.GetIconSprite(), data.ToLStringShort()!));
        bool isLevel = data.type == Requirement.Type.Level;
        _countOnIcon.text = data.value;
        _countOnIcon.Object.Active = isLevel;
        count.Object.Active = !isLevel;
    }

    public void SetData(LString data)
    {
        SetData((null, data));
        count.Object.Active = true;
    }
}
