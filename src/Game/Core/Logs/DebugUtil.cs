/*
 * Writes to the engine's log at Info level, some of it only under a condition; a failed check
 * leaves a line there but neither throws nor stops the caller.
 */
using EngineLog = Bandwagon.Engine.Log;

namespace Quillfen;

/// <summary>Small helpers for looking into a running game.</summary>
public static class DebugUtil
{
    public static void Assert(bool comparison, string message = "")
    {
        // TrimEnd drops the space after the tag when no message is given.
        if (!comparison)
            EngineLog.Info(("[ASSERTION FAILED] " + message).TrimEnd());
    }

    public static void Warn(bool comparison, string message)
    {
        if (!comparison)
            EngineLog.Info("[WARNING TRIGGERED] " + message);
    }

    public static void ConditionalLog(bool doLogMessage, string message)
    {
        if (doLogMessage)
            EngineLog.Info(message);
    }

    public static void Log(string message) => EngineLog.Info(message);

    public static void LogObject(object obj) => EngineLog.Info(JsonUtil.ConvertToJSONStringReadable(obj));
}
