namespace Quillfen;

/// <summary>A record of the saved profile. Its public fields are the members of its JSON.</summary>
public abstract class BaseModel
{
    public override string ToString() => GetType().Name + " " + JsonUtil.ConvertToJSONStringReadable(this);
}
