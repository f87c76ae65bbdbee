using Soak;

var proofs = TypeFinder.Make<IProof>().OrderBy(proof => proof.Name).ToList();

if (proofs.Find(proof => proof.Name == args.FirstOrDefault()) is { } chosen)
    return chosen.Run(args[1..]) ? 0 : 1;

Console.WriteLine("dotnet run --project tests/Soak -- COMMAND");

foreach (var proof in proofs)
    Console.WriteLine($"  {proof.Name,-17} {proof.Summary}");

return 2;
