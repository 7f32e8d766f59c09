using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>Only one such tooltip is open at a time: each takes the selection from the one before, which then closes if it may.</summary>
public abstract class EntityTooltip : EntityTooltipBase, ISelectable, IUpdate
{
    /// <summary>It closes when something else is pressed.</summary>
    public virtual bool AutoHide => false;

    /// <summary>It takes the selection, so that others close.</summary>
    public virtual bool InfluenceOtherTips => true;

    public void OnSelected(bool selected) { }

    public override Task Show(EntityBehaviour entity)
    {
        BringToFront();
        var showing = base.Show(entity);
        if (InfluenceOtherTips)
            SetSelected();
        return showing;
    }

    /// <summary>A tutorial may need it for longer than the player thinks.</summary>
    public virtual void Update()
    {
        if (Shown && AutoHide && !TutorialSystem.active && !IsWanted)
            Close();
    }

    /// <summary>With all that keeps it in its place.</summary>
    protected void BringToFront() => Object.Parent?.SiblingIndex = -1;

    protected void SetSelected() => App.Pointers.Selected = Object;

    bool IsWanted => entityBehaviour.Alive() is { Object.IsLive: true }
        && (!InfluenceOtherTips || App.Pointers.IsSelected(Object));
}
