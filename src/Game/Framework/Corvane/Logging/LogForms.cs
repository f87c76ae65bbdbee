namespace Quillmarsh.Corvane;

/// <summary>The framework's further ways to write to the engine's log. A context is the object that a line is about.</summary>
public static class LogForms
{
    extension(Log)
    {
        public static void Trace(object? message, EngineObject? context = null) => Log.Info(About(context, message));

        public static void ForceTrace(object? message, EngineObject? context = null) => Log.Trace(message, context);

        public static void TraceFormat(string format, params ReadOnlySpan<object?> args) => Log.Info(CLogger.Format(format, args));

        public static void ForceTraceFormat(string format, params ReadOnlySpan<object?> args) => Log.TraceFormat(format, args);

        public static void WarningFormat(string format, params ReadOnlySpan<object?> args) => Log.Warning(CLogger.Format(format, args));

        public static void ErrorFormat(string format, params ReadOnlySpan<object?> args) => Log.Error(CLogger.Format(format, args));

        public static void Exception(Exception fault, EngineObject? context = null) => Log.Fault(fault, context);

        public static void LogAssertion(object? message, EngineObject? context = null) => Log.Error(About(context, message));

        public static void LogAssertionFormat(string format, params ReadOnlySpan<object?> args) => Log.ErrorFormat(format, args);

        public static void Assert(bool condition, string message = "Assertion failed", EngineObject? context = null)
        {
            if (!condition)
                Log.LogAssertion(message, context);
        }

        public static void AssertFormat(bool condition, string format, params ReadOnlySpan<object?> args)
        {
            if (!condition)
                Log.ErrorFormat(format, args);
        }
    }

    private static string About(EngineObject? context, object? message) => context is null ? $"{message}" : $"{context}: {message}";
}
