namespace Soak;

/// <summary>A long proof, too slow for the test run. Every class that implements this is a command.</summary>
public interface IProof
{
    /// <summary>The command's word.</summary>
    string Name { get; }

    /// <summary>One line: what it proves, and its arguments.</summary>
    string Summary { get; }

    /// <summary>Prints what it finds and answers whether the claim held.</summary>
    bool Run(string[] arguments);
}
