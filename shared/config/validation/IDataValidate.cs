namespace Corvane;

/// <summary>A part of a record that validates itself.</summary>
public interface IDataValidate
{
    void Validate(Validation.Context context, Validation.Result result);
}
