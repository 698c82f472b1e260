-- Les clients d'une ville, ou tous
SELECT NumClient, Nom, Ville, DateInscription
FROM Client
WHERE :Ville IS NULL OR Ville = :Ville
ORDER BY Nom
