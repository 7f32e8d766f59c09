using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>A tooltip that usually becomes the selected object. The previously selected tooltip then closes if its <see cref="AutoHide"/> is true.</summary>
public abstract class EntityTooltip : EntityTooltipBase, ISelectable, IUpdate
{
    /// <summary>Whether the tooltip closes when the player presses something else. This also requires <see cref="InfluenceOtherTips"/>.</summary>
    public virtual bool AutoHide => false;

    /// <summary>Whether the tooltip becomes the selected object when it is shown, so that other tooltips close.</summary>
    public virtual bool InfluenceOtherTips => true;

    public override Task Show(EntityBehaviour entity)
    {
        BringToFront();
        var showing = base.Show(entity);
        if (InfluenceOtherTips)
            SetSelected();
        return showing;
    }

    /// <summary>Closes the tooltip when something else is selected, but not during a tutorial, which may still need it.</summary>
    public virtual void Update()
    {
        if (Shown && AutoHide && !TutorialSystem.active && !IsWanted)
            Close();
    }

    protected void BringToFront() => Object.Parent?.SiblingIndex = -1;
    protected void SetSelected() => App.Pointers.Selected = Object;

    bool IsWanted => entityBehaviour.Alive() is { Object.IsLive: true } && (!InfluenceOtherTips || App.Pointers.IsSelected(Object));
}
