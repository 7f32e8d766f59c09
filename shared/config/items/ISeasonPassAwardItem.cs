namespace Corvane;

/// <summary>Something that a season pass can award.</summary>
public interface ISeasonPassAwardItem
{
    Lkey GetSeasonPassDescription();
}
