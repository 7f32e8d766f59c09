/*
 * Pairs a speaker, which may be null, with a localized message.
 */
namespace Corvane;

/// <summary>Somebody says something.</summary>
public class ShowMessageStepData : ScenarioStepData
{
    public CharacterData? charater;

    [KeyGeneration("[rootType]Data.[rootName].X[fileid]")]
    public Lkey message = new();
}
