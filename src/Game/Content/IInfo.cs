namespace Halyard.Game.Content;

/// <summary>A record of the content. Its name is unique among all kinds of records.</summary>
public interface IInfo
{
    string GetName();
}
