namespace Quillon;

/// <summary>Takes values of any type without making objects of them.</summary>
public interface IValueTaker
{
    void Take<T>(T value);
}
