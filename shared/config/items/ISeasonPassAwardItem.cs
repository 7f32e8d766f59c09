namespace Corvane;

/// <summary>A record that players can get as a reward of the season pass.</summary>
public interface ISeasonPassAwardItem
{
    Lkey GetSeasonPassDescription();
}
