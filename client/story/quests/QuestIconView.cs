using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>An icon on the main screen that shows the giver of a quest. After a while, it gets an exclamation mark.</summary>
public sealed class QuestIconView : UIComponent, IDataView<ClientQuestBehaviour>
{
    readonly QuestGiverView _giver = new(56);
    readonly NotifyMark _notify = new() { Rect = { Anchor = Anchor.TopRight with { Pivot = new(.5f) }, Position = new(-10, -14) } };
    ClientQuestBehaviour? _quest;

    public QuestIconView()
    {
        Rect.Size = new(112);
        With = [new TouchArea()];
        Children = [_giver, _notify];
    }

    public void SetData(ClientQuestBehaviour data)
    {
        Reset();
        _quest = data;
        data.SetIconVisible().Forget();
        data.OnNotifyEnabled += UpdateNotify;
        _giver.Show(QuestGiverView.GetGiver(data.data));
        UpdateNotify();
    }

    protected override void OnDestroy() => Reset();

    void Reset() => _quest?.OnNotifyEnabled -= UpdateNotify;

    void UpdateNotify() => _notify.SetActive(NotifyMark.Type.Exclamation, _quest!.NotifyEnabled);
}
