namespace Quillmarsh.Corvane;

/// <summary>The framework's further ways to write to the engine's log. A context is the object that a line is about.</summary>
public static class LogForms
{
    extension(Log)
    {
        public static void Trace(object? message, EngineObject? context = null) => Log.Info(About(context, message));

        public static void ForceTrace(object? message, EngineObject? context = null) => Log.Trace(message, context);

        public static void Warning(object? message, EngineObject? context) => Log.Warning(About(context, message));

        public static void Error(object? message, EngineObject? context) => Log.Error(About(context, message));

        public static void Exception(Exception fault, EngineObject? context = null) => Log.Fault(fault, context);

        public static void LogAssertion(object? message, EngineObject? context = null) => Log.Error(message, context);

        public static void Assert(bool condition, string message = "Assertion failed", EngineObject? context = null)
        {
            if (!condition)
                Log.LogAssertion(message, context);
        }

        public static void TraceFormat(string format, params ReadOnlySpan<object?> args) => Log.Trace(CLogger.Format(format, args));

        public static void TraceFormat(EngineObject context, string format, params ReadOnlySpan<object?> args) =>
            Log.Trace(CLogger.Format(format, args), context);

        public static void ForceTraceFormat(string format, params ReadOnlySpan<object?> args) => Log.TraceFormat(format, args);

        public static void ForceTraceFormat(EngineObject context, string format, params ReadOnlySpan<object?> args) =>
            Log.TraceFormat(context, format, args);

        public static void WarningFormat(string format, params ReadOnlySpan<object?> args) => Log.Warning(CLogger.Format(format, args));

        public static void WarningFormat(EngineObject context, string format, params ReadOnlySpan<object?> args) =>
            Log.Warning(CLogger.Format(format, args), context);

        public static void ErrorFormat(string format, params ReadOnlySpan<object?> args) => Log.Error(CLogger.Format(format, args));

        public static void ErrorFormat(EngineObject context, string format, params ReadOnlySpan<object?> args) =>
            Log.Error(CLogger.Format(format, args), context);

        public static void LogAssertionFormat(string format, params ReadOnlySpan<object?> args) => Log.ErrorFormat(format, args);

        public static void LogAssertionFormat(EngineObject context, string format, params ReadOnlySpan<object?> args) =>
            Log.ErrorFormat(context, format, args);

        public static void AssertFormat(bool condition, string format, params ReadOnlySpan<object?> args)
        {
            if (!condition)
                Log.LogAssertionFormat(format, args);
        }

        public static void AssertFormat(bool condition, EngineObject context, string format, params ReadOnlySpan<object?> args)
        {
            if (!condition)
                Log.LogAssertionFormat(context, format, args);
        }
    }

    private static string About(EngineObject? context, object? message) => context is null ? $"{message}" : $"{context}: {message}";
}
