namespace Quillfen;

public sealed class ResourceManager : ManagerSingleton<ResourceManager>
{
    public static bool IsEventResource(string resourceType) => resourceType.Contains("Event");
}
