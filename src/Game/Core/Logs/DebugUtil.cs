namespace Quillfen;

/// <summary>Small helpers for looking into a running game.</summary>
public static class DebugUtil
{
    public static void Assert(bool comparison, string message = "")
    {
        if (!comparison)
            Log.Info(("[ASSERTION FAILED] " + message).TrimEnd());
    }

    public static void Warn(bool comparison, string message)
    {
        if (!comparison)
            Log.Info("[WARNING TRIGGERED] " + message);
    }

    public static void ConditionalLog(bool doLogMessage, string message)
    {
        if (doLogMessage)
            Log.Info(message);
    }

    public static void LogObject(object obj) => Log.Info(JsonUtil.ConvertToJSONStringReadable(obj));
}
